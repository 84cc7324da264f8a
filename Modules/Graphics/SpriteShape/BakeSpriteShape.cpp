/*
 * Captures the geometry that a SpriteShapeController generates and shows it through this
 * component's own mesh, while the SpriteShapeRenderer is disabled. Bake arms the capture modifier,
 * lets the controller generate, and takes the copy that Modify stored. Build then turns the stored
 * geometry into a mesh. The controller holds a pointer to the modifier from OnEnable until
 * OnDisable.
 */
#include "Modules/Graphics/SpriteShape/BakeSpriteShape.h"

#include <algorithm>

#include "Modules/Graphics/Warning.h"

namespace Velmora::Graphics::inline SpriteShape {

RECORD_MEMBERS_OF(BakeSpriteShape, GeneratedMeshRenderer, "BakeSpriteShape")

namespace {

// Puts the first texture that is not null into every place, and returns whether there was a
// different one: null, A, B becomes A, A, A and gives true.
bool KeepOneTexture(std::vector<TextureHandle>& edges) {
    TextureHandle first;
    bool hadOthers = false;
    for (const TextureHandle& texture : edges) {
        if (!first) first = texture;
        hadOthers |= texture && texture != first;
    }
    std::ranges::fill(edges, first);
    return hadOthers;
}

}

void SpriteShapeCaptureModifier::Arm(const SpriteShapeController& controller) {
    m_armed = &controller;
    m_captured.reset();
}

std::optional<ShapeGeometry> SpriteShapeCaptureModifier::TryConsume(const SpriteShapeController& controller) {
    // Both members are reset whatever the result, so a later call cannot get an outdated capture.
    auto captured = std::exchange(m_captured, std::nullopt);
    return std::exchange(m_armed, nullptr) == &controller ? std::move(captured) : std::nullopt;
}

void SpriteShapeCaptureModifier::Modify(const SpriteShapeController& controller, ShapeGeometry& geometry) {
    // Only copies, and only while armed, so other runs of the controller pass through unchanged.
    if (m_armed == &controller) m_captured = geometry;
}

void BakeSpriteShape::OnEnable() {
    auto* controller = Owner().Get<SpriteShapeController>();
    if (auto* shape = Owner().Get<SpriteShapeRenderer>()) shape->SetEnabled(false);
    if (controller) controller->modifiers.push_back(&m_capture);
    // Bakes before the base class is enabled, so that `m_baked` is filled by then.
    Bake();
    GeneratedMeshRenderer::OnEnable();
}

void BakeSpriteShape::OnDisable() {
    GeneratedMeshRenderer::OnDisable();
    if (auto* controller = Owner().Get<SpriteShapeController>()) std::erase(controller->modifiers, &m_capture);
    m_baked = {};
    mesh.Clear();
    if (auto* shape = Owner().Get<SpriteShapeRenderer>()) shape->SetEnabled(true);
}

void BakeSpriteShape::Rebake() {
    if (!IsActive()) return;
    Bake();
    Rebuild();
}

void BakeSpriteShape::Bake() {
    auto* controller = Owner().Get<SpriteShapeController>();
    if (!controller) return;
    m_capture.BumpVersion();
    m_capture.Arm(*controller);
    controller->GenerateNow();
    auto captured = m_capture.TryConsume(*controller);
    // Without a capture, the geometry of the previous bake stays.
    if (!captured) return;
    m_baked = *std::move(captured);
    m_textures = TexturesOf(controller->Profile(), Scene().Sprites());
    // KeepOneTexture comes first because it must change the edges on every bake, even after the
    // warning was given.
    if (!KeepOneTexture(m_textures.edges) || m_hasWarned) return;
    m_hasWarned = true;
    Warn(*this, "BakeSpriteShape '" + Owner().Name() +
                    "': the SpriteShape profile uses sprites from multiple textures — the baked mesh samples only the first "
                    "one. Pack the profile sprites into a single atlas texture.");
}

void BakeSpriteShape::Build(Graphics::Mesh& empty, std::vector<TextureHandle>& textures) {
    const auto* shape = Owner().Get<SpriteShapeRenderer>();
    BuildMesh(m_baked, shape ? shape->color : Color(), m_textures, empty, textures);
    if (!shape) return;
    // Colour, layer and order are copied from the disabled renderer on each build, so a change
    // there shows only after the next one.
    if (layer != shape->layer) SetLayer(shape->layer);
    order = shape->order;
}

}

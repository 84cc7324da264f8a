#include "Game/Town/Region/RegionScene.h"

#include <algorithm>

#include "Engine/Interface/Area.h"
#include "Engine/Movement/Properties.h"

namespace Game::Town {

using Engine::CancellationToken;
using Engine::Object;
using Engine::Task;
using Engine::Vector2;

RECORD_MEMBERS(RegionSceneAsset, "RegionSceneAsset", scene)
RECORD_MEMBERS(RegionObject, "RegionObject", objectId, steps, animator)
RECORD_MEMBERS(MetaSceneRoot, "MetaSceneRoot", regionId, view, fireworks)

size_t RegionObject::LookAfter(int32_t step, int32_t stepsInAll) const {
    const size_t last = steps->Children().size() - 1;
    return step >= stepsInAll ? last : std::min(static_cast<size_t>(std::max(step, 0)), last);
}

const Object& RegionObject::Top() const {
    Object& look = Look();
    look.Get<Engine::Area>()->LayOut();
    const Object* top = look.Find("Top");
    return top ? *top : look;
}

void RegionObject::Show(size_t look) {
    m_look = look;
    for (const auto& each : steps->Children()) each->SetActive(each.get() == &Look());
}

void RegionObject::ShowStep(int32_t step, int32_t stepsInAll) { Show(LookAfter(step, stepsInAll)); }

Task<> RegionObject::PlayBuildAsync(int32_t step, int32_t stepsInAll, CancellationToken token) {
    const size_t look = LookAfter(step, stepsInAll);
    if (m_look != look) co_await animator->PlayToEnd("Hide", token);
    Show(look);
    co_await animator->PlayToEnd("Build", token);
    animator->Play("Idle");
}

void MetaSceneRoot::OnAwake() {
    view->SetActive(false);
    for (RegionObject* object : Owner().GetAll<RegionObject>()) object->ShowStep(0, 1);
    view->ForEach<Engine::Graphic>([this](Engine::Graphic& graphic) {
        if (graphic.Owner().IsBelow(*fireworks)) return;
        const std::string& name = graphic.Owner().Name();
        (name == "Light" ? m_lights : name == "Evening" ? m_sky : m_land).push_back({graphic, graphic.color});
    });
    ShowEvening(0);
}

RegionObject* MetaSceneRoot::Find(std::string_view objectId) const {
    for (RegionObject* object : Owner().GetAll<RegionObject>()) {
        if (object->objectId == objectId) return object;
    }
    return nullptr;
}

Task<> MetaSceneRoot::ZoomInAsync(const RegionObject& object, CancellationToken token) {
    constexpr float Nearer = 1.8f;
    const auto& area = *view->Get<Engine::Area>();
    // Centres the object on the screen, as far as the edge of the land allows.
    const Vector2 middle = (object.Owner().WorldPosition() + object.Top().WorldPosition()) * 0.5f;
    const Vector2 place = view->WorldMatrix().Inverse() * middle;
    const Vector2 most = area.LocalRect().Size() * ((Nearer - 1) / 2);
    const Vector2 offset{std::clamp(-place.x * Nearer, -most.x, most.x), std::clamp(-place.y * Nearer, -most.y, most.y)};
    return MoveViewAsync(offset, Nearer, std::move(token));
}

Task<> MetaSceneRoot::ZoomOutAsync(CancellationToken token) { return MoveViewAsync({}, 1, std::move(token)); }

Task<> MetaSceneRoot::MoveViewAsync(Vector2 offset, float scale, CancellationToken token) {
    constexpr float Seconds = 0.4f;
    m_tweens.To(Engine::ScaleOf(*view), {scale, scale, 1}, Seconds).Eased(Engine::Ease::InOutCubic).Unscaled();
    co_await m_tweens.To(Engine::MemberOf(*view->Get<Engine::Area>(), &Engine::Area::offset), offset, Seconds)
        .Eased(Engine::Ease::InOutCubic)
        .Unscaled()
        .Ended(token);
    token.ThrowIfCancelled();
}

constexpr float DuskSeconds = 1.2f;
constexpr float LightSeconds = 0.3f;
constexpr float LightsApart = 0.08f;

void MetaSceneRoot::ShowDusk() {
    m_isDusk = true;
    ShowEvening(0);
}

float MetaSceneRoot::EveningSeconds() const {
    return DuskSeconds + LightSeconds + (m_isDusk ? 0 : LightsApart * static_cast<float>(m_lights.size()));
}

void MetaSceneRoot::ShowEvening(float seconds) {
    const auto part = [seconds](float from, float length) { return std::clamp((seconds - from) / length, 0.0f, 1.0f); };
    const auto before = m_isDusk ? Engine::Color::Hex(0xDCC4F0) : Engine::Color();
    const auto tint = Engine::Math::Lerp(before, Engine::Color::Hex(0x9DB2F2), part(0, DuskSeconds));
    for (const Lit& lit : m_land) {
        if (lit.graphic) lit.graphic->color = lit.color * tint;
    }
    for (const Lit& lit : m_sky) {
        if (lit.graphic) lit.graphic->color = lit.color.Faded(m_isDusk ? 1 : part(0, DuskSeconds));
    }
    fireworks->SetActive(seconds > DuskSeconds);
    float from = DuskSeconds * 0.7f;
    for (const Lit& lit : m_lights) {
        if (lit.graphic) lit.graphic->color = lit.color.Faded(m_isDusk ? 1 : part(from, LightSeconds));
        from += LightsApart;
    }
}

Task<> MetaSceneRoot::PlayEveningAsync(CancellationToken token) {
    const float length = EveningSeconds();
    co_await m_tweens.Run(*this, 0.0f, length, length, [this](float seconds) { ShowEvening(seconds); })
        .Eased(Engine::Ease::Linear)
        .Unscaled()
        .Ended(token);
    token.ThrowIfCancelled();
}

}

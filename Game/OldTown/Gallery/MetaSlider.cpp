#include "Game/OldTown/Gallery/MetaSlider.h"

#include <cmath>

namespace Game::OldTown {

RECORD_MEMBERS(MetaSliderComponent, "MetaSlider", fill, mark, valueText)
RECORD_MEMBERS(StandsAtFoot, "StandsAtFoot", place, content)
RECORD_MEMBERS(MetaTrackScrollPositionComponent, "MetaTrackScrollPosition", view)

void MetaSliderComponent::Setup(const MetaGalleryScrollerConfig& config, float normalizedValue, int32_t currentXp) {
    m_config = &config;
    UpdateSliderValueInstantly(normalizedValue, currentXp);
}

void MetaSliderComponent::UpdateSliderValueInstantly(float normalizedValue, int32_t currentXp) {
    m_moving.Kill();
    Show(normalizedValue, currentXp);
}

Task<> MetaSliderComponent::UpdateSliderValueAsync(float normalizedValue, int32_t currentXp, CancellationToken token) {
    m_moving.Kill();
    if (m_value == normalizedValue && m_displayedXp == currentXp) co_return;
    const float value = m_value;
    const auto xp = static_cast<float>(m_displayedXp), newXp = static_cast<float>(currentXp);
    m_moving = m_tweens
                   .Run(*this, 0.0f, 1.0f, m_config->sliderAnimationDuration,
                        [=, this](float part) {
                            Show(Engine::Math::Lerp(value, normalizedValue, part),
                                 static_cast<int32_t>(std::lround(Engine::Math::Lerp(xp, newXp, part))));
                        })
                   .Eased(m_config->sliderAnimationEase);
    co_await m_moving.Ended(token);
    token.ThrowIfCancelled();
}

void MetaSliderComponent::Show(float value, int32_t xp) {
    m_value = value;
    m_displayedXp = xp;
    fill->anchor = {{0, 0}, {1, value}};
    mark->anchor = {{0.5f, value}, {0.5f, value}};
    valueText->SetText(std::to_string(xp));
}

void StandsAtFoot::OnResized() {
    place->size.y = std::min(0.0f, content->size.y - Owner().Get<Engine::Area>()->LocalRect().height);
}

void MetaTrackScrollPositionComponent::Initialize() {
    m_moved = view->moved.Subscribe([this] { UpdatePosition(); });
    Owner().Get<Engine::Area>()->size.y = view->content->size.y;
    UpdatePosition();
}

void MetaTrackScrollPositionComponent::UpdatePosition() { Owner().Get<Engine::Area>()->offset.y = view->content->offset.y; }

}

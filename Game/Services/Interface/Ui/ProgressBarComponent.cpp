#include "Game/Services/Interface/Ui/ProgressBarComponent.h"

#include <algorithm>
#include <cmath>

namespace Game::Services::Ui {

RECORD_MEMBERS(ProgressBarComponent, "ProgressBar", progressAnimationDuration, fill, text)

void ProgressBarComponent::Setup(int32_t actualValue, int32_t maxValue) {
    m_maximum = static_cast<float>(maxValue);
    Show(static_cast<float>(actualValue));
}

Engine::Task<> ProgressBarComponent::ChangeProgressAsync(int32_t newValue, Engine::CancellationToken token) {
    co_await m_tweens
        .Run(*this, m_value, static_cast<float>(newValue), progressAnimationDuration, [this](float value) { Show(value); })
        .Ended(token);
    token.ThrowIfCancelled();
}

void ProgressBarComponent::Show(float value) {
    m_value = std::clamp(value, 0.0f, std::max(0.0f, m_maximum));
    if (fill) fill->anchor = {{0, 0}, {m_maximum > 0 ? m_value / m_maximum : 0, 1}};
    const auto number = [](float shown) { return std::to_string(std::lrint(shown)); };
    if (text) text->SetText(number(m_value) + "/" + number(m_maximum));
}

}

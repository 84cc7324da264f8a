#include "Game/Services/Interface/UiAnimations/UiAnimationsService.h"

#include <algorithm>
#include <stdexcept>

namespace Game::Services::UiAnimations {

void UiAnimationsActivity::ThrowIfDisposed() const {
    if (m_isDisposed) throw std::logic_error("UiAnimationsActivity");
}

void UiAnimationsActivity::AddForPlay(const std::string& placement, const std::vector<UiAnimation*>& animations) {
    ThrowIfDisposed();
    const bool isNew = !m_animations.contains(placement);
    auto& known = m_animations[placement];
    for (UiAnimation* animation : animations) {
        if (std::ranges::find(known, animation) == known.end()) {
            known.push_back(animation);
        } else if (!isNew) {
            throw std::invalid_argument("Animation with type '" + std::string(animation->AnimationType()) +
                                        "' at placement '" + placement + "' has already added");
        }
    }
}

void UiAnimationsActivity::Remove(std::string_view placement) {
    ThrowIfDisposed();
    const auto found = m_animations.find(placement);
    if (found == m_animations.end()) {
        throw std::invalid_argument("Animation at placement '" + std::string(placement) + "' doesn't exist");
    }
    m_animations.erase(found);
}

Engine::Task<> UiAnimationsActivity::PlayAsync(std::string_view placement, std::string_view animationType,
                                               Engine::CancellationToken token) {
    ThrowIfDisposed();
    const auto found = m_animations.find(placement);
    if (found == m_animations.end()) throw std::out_of_range("there is no placement '" + std::string(placement) + "'");
    std::vector<Engine::Task<>> played;
    for (UiAnimation* animation : std::vector(found->second)) {
        if (animation->AnimationType() == animationType && animation->IsReadyToPlay()) {
            played.push_back(animation->PlayAsync(token));
        }
    }
    return Engine::AllOf(std::move(played));
}

void UiAnimationsActivity::Dispose() {
    m_isDisposed = true;
    for (const auto& [placement, animations] : std::exchange(m_animations, {})) {
        for (UiAnimation* animation : animations) animation->Release();
    }
}

UiAnimationsService::~UiAnimationsService() {
    if (m_activity) m_activity->Dispose();
}

std::shared_ptr<UiAnimationsActivity> UiAnimationsService::BeginActivity() {
    if (m_activity) throw std::logic_error("CurrentActivity already set");
    m_activity = std::make_shared<UiAnimationsActivity>();
    return m_activity;
}

void UiAnimationsService::EndActivity() {
    if (!m_activity) throw std::logic_error("CurrentActivity is null");
    std::exchange(m_activity, nullptr)->Dispose();
}

}

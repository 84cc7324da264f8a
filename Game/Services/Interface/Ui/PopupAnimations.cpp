#include "Game/Services/Interface/Ui/PopupAnimations.h"

#include <algorithm>

#include "Engine/Interface/Arrival.h"
#include "Engine/Interface/Button.h"
#include "Engine/Movement/Properties.h"

namespace Game::Services::Ui {

using Engine::Task;

RECORD_MEMBERS(MetaQuestsPopupAnimationsComponent, "MetaQuestsPopupAnimations", content, root, background, contentGroup)
RECORD_MEMBERS(ButtonsArriveInTurn, "ButtonsArriveInTurn", after, apart)
RECORD_MEMBERS(MoveInScreenBehaviour, "MoveInScreen", duration, ease)

void MetaQuestsPopupAnimationsComponent::Fade(float at, float alpha, float seconds) {
    for (auto* group : {root.Get(), background.Get(), contentGroup.Get()}) {
        if (group) m_sequence.Insert(at, m_tweens.To(Engine::MemberOf(*group, &Engine::CanvasGroup::alpha), alpha, seconds));
    }
}

Task<> MetaQuestsPopupAnimationsComponent::PlayShow(Engine::CancellationToken token) {
    m_sequence.Kill();
    Owner().SetActive(true);
    content->SetScale({1.2f, 1.2f, 1});
    for (auto* group : {root.Get(), background.Get(), contentGroup.Get()}) {
        if (group) group->alpha = 0;
    }
    m_sequence = m_tweens.NewSequence(*this);
    m_sequence.Append(m_tweens.To(Engine::ScaleOf(*content), {0.9f, 0.9f, 1.1f}, 0.25f));
    m_sequence.Append(m_tweens.To(Engine::ScaleOf(*content), {1, 1, 1}, 0.33f));
    Fade(0, 1, 0.33f);
    co_await m_sequence.Ended(token);
}

Task<> MetaQuestsPopupAnimationsComponent::PlayHide(Engine::CancellationToken token) {
    m_sequence.Kill();
    m_sequence = m_tweens.NewSequence(*this);
    m_sequence.Append(m_tweens.To(Engine::ScaleOf(*content), {0.9f, 0.9f, 1.1f}, 0.25f));
    m_sequence.Append(m_tweens.To(Engine::ScaleOf(*content), {1.2f, 1.2f, 1}, 0.16f));
    Fade(0.33f, 0, 0.25f);
    // If another animation has interrupted this one, that animation decides whether the popup stays visible.
    if (co_await m_sequence.Ended(token) == Engine::Ending::Completed) Owner().SetActive(false);
}

static bool IsShownWith(const Engine::Object& part, const Engine::Object& whole) {
    for (const auto* object = &part; object != &whole; object = object->Parent()) {
        if (!object->IsActiveSelf()) return false;
    }
    return true;
}

void ButtonsArriveInTurn::OnEnable() {
    AreaPart::OnEnable();
    // With many buttons, the last ones appear together, so that the animation does not take too long.
    constexpr int Most = 5;
    int place = 0;
    for (const auto* button : Owner().GetAll<Engine::Button>()) {
        Engine::Object& object = button->Owner();
        if (!IsShownWith(object, Owner())) continue;
        auto* arrival = object.Get<Engine::Arrival>();
        if (!arrival) arrival = &object.Add<Engine::Arrival>(m_tweens);
        arrival->Begin(after + apart * static_cast<float>(std::min(place++, Most)));
    }
}

void MoveInScreenBehaviour::Initialize() {
    if (!m_startPosition) m_startPosition = Owner().Get<Engine::Area>()->offset;
}

Task<> MoveInScreenBehaviour::PlayAsync(Engine::CancellationToken token) {
    Initialize();
    auto& area = *Owner().Get<Engine::Area>();
    co_await m_tweens.To(Engine::MemberOf(area, &Engine::Area::offset), *m_startPosition, duration).Eased(ease).Ended(token);
}

}

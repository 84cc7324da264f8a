#include "Modules/Windows/WindowView.h"

#include <cmath>

#include "Engine/Interface/Canvas.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Objects/World.h"

namespace Velmora::Windows {

using Engine::Animator;
using Engine::Task;

RECORD_MEMBERS(WindowView, "window's view", windowType, ignoreBackButton, autoBlockUiWhileAnimate)

namespace {

Animator* FindAnimator(const Engine::Component& view, std::string_view clip) {
    auto* animator = view.Owner().Get<Animator>();
    return animator && animator->Clips().Find(clip) ? animator : nullptr;
}

}

Task<> WindowView::ShowAsync() {
    Owner().SetActive(true);
    co_return;
}

Task<> WindowView::CloseAsync() { co_return; }

void WindowView::ChangeInteractable(bool isInteractable) {
    if (auto* group = Owner().Get<Engine::CanvasGroup>()) group->interactable = isInteractable;
}

Task<> AnimatedWindowView::ShowAsync() {
    const auto life = Life();
    if (autoBlockUiWhileAnimate) ChangeInteractable(false);
    co_await WindowView::ShowAsync();
    if (auto* animator = FindAnimator(*this, "show")) co_await animator->PlayToEnd("show");
    if (!*life) throw Engine::Cancelled{};
    if (autoBlockUiWhileAnimate) ChangeInteractable(true);
}

Task<> AnimatedWindowView::CloseAsync() {
    if (autoBlockUiWhileAnimate) ChangeInteractable(false);
    if (auto* animator = FindAnimator(*this, "hide")) co_await animator->PlayToEnd("hide");
}

Task<> GameAnimatedWindowView::CloseAsync() {
    if (autoBlockUiWhileAnimate) ChangeInteractable(false);
    const Engine::Handle<Animator> animator = Owner().Get<Animator>();
    if (!animator) co_return;
    for (const auto& clip : animator->Clips().clips) {
        if (clip.name.find("hide") == std::string::npos) continue;
        animator->Play(clip.name);
        co_await Seconds(std::trunc(clip.length * 1000) / 1000);
        break;
    }
    if (animator) animator->SetEnabled(false);
}

}

#pragma once

#include "Engine/Interface/Canvas.h"
#include "Engine/Movement/Properties.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Ui {

// For rewards without a flight animation: shrinks the reward a little, and fades it out if `group` is not null.
inline Engine::Task<> ScaleOut(Engine::Tweens& tweens, Engine::Object& object, Engine::CanvasGroup* group) {
    constexpr float Duration = 0.18f, Scale = 0.75f;
    if (group)
        tweens.To(Engine::MemberOf(*group, &Engine::CanvasGroup::alpha), 0, Duration).Eased(Engine::Ease::Linear).Unscaled();
    co_await tweens.To(Engine::ScaleOf(object), object.Scale() * Scale, Duration)
        .Eased(Engine::Ease::Linear)
        .Unscaled()
        .Ended();
}

}

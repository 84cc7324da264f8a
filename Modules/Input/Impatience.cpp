#include "Modules/Input/Impatience.h"

#include "Engine/Application/Application.h"
#include "Engine/Interface/Button.h"
#include "Modules/Input/BlockableInput.h"

namespace Velmora::Input {

Engine::Task<bool> Impatience::HurryOnTapAsync(Engine::Task<>& animations, Engine::Button& button) {
    constexpr float Speed = 10;
    auto& application = Get<Engine::Application>();
    const auto latestTouch = [&touches = application.touches] {
        return std::pair(touches.LatestPlace(), touches.RepeatedTouches());
    };
    const Engine::Handle tapped(button);
    auto previous = latestTouch();
    bool isHurried = false;
    const Engine::DisposableAction ended([&] {
        application.SetSpeed(1);
        if (tapped) tapped->OnPointerUp({});
    });
    const auto watching = application.frame.OnPhase(Engine::FramePhase::EarlyUpdate, [&] {
        const auto touch = latestTouch();
        if (touch == std::exchange(previous, touch) || isHurried || !tapped || !tapped->IsActive()) return;
        const Engine::Object& object = tapped->Owner();
        if (!object.Get<Engine::Area>()->WindowRect().Contains(touch.first)) return;
        // A blocker of the same window may be in front of the button, but no other window.
        const auto* hit = application.interface.HitTest(touch.first);
        if (!hit || !(hit->IsBelow(object) || object.IsBelow(*hit->Parent()))) return;
        isHurried = true;
        application.SetSpeed(Speed);
        tapped->OnPointerDown({});
    });
    co_await animations.Settled();
    if (isHurried) m_blocking.Run(Get<BlockableInput>().BlockWhileAppearing());
    co_return isHurried;
}

}

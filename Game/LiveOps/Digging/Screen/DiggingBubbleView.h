#pragma once

#include <algorithm>

#include "Game/Services/Interface/Windows/Window.h"

namespace Game::LiveOps::Digging::inline Screen {

enum class DiggingBubbleDirection : int32_t { Down, Up };

class DiggingBubbleView : public BaseView {
public:
    void Show(const Object& target, DiggingBubbleDirection tail, const std::string& text) {
        constexpr float Reach = 180;
        const bool isAbove = tail == DiggingBubbleDirection::Down;
        Owner().SetActive(true);
        Owner().SetWorldPosition(target.Get<Engine::Area>()->WindowRect().At({0.5f, isAbove ? 1.0f : 0.0f}));
        // Near the edge of the screen, the body of the bubble is moved inwards, so that it is not cut off. The tail
        // stays at the object.
        const float x = Owner().Position().x;
        m_body->offset = {std::clamp(x, -Reach, Reach) - x, isAbove ? 126.0f : -126.0f};
        m_tailDown->SetActive(isAbove);
        m_tailUp->SetActive(!isAbove);
        m_text->SetTextByKey(text);
        m_animator->Play("show");
        m_staying = {};
    }
    void ShowForAWhile(const Object& target, DiggingBubbleDirection tail, const std::string& text) {
        Show(target, tail, text);
        m_staying = HideLaterAsync();
    }
    void Hide() {
        m_staying = {};
        Owner().SetActive(false);
    }

private:
    Task<> HideLaterAsync() {
        co_await Seconds(2.5);
        Owner().SetActive(false);
    }

    Control<Animator> m_animator{this, ""};
    Control<Engine::Area> m_body{this, "Body"};
    Control<Label> m_text{this, "Text"};
    Control<Object> m_tailDown{this, "TailDown"};
    Control<Object> m_tailUp{this, "TailUp"};
    Task<> m_staying;
};

}

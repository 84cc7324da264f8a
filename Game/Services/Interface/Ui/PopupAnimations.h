#pragma once

#include <optional>

#include "Engine/Interface/Canvas.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"
#include "Game/Services/Interface/UiAnimations/UiAnimationsService.h"

namespace Game::Services::Ui {

class MetaQuestsPopupAnimationsComponent : public Engine::AreaPart {
public:
    explicit MetaQuestsPopupAnimationsComponent(Engine::Tweens& tweens) : m_tweens(tweens) {}

    Engine::Reference<Engine::Object> content;
    Engine::Reference<Engine::CanvasGroup> root;
    Engine::Reference<Engine::CanvasGroup> background;
    Engine::Reference<Engine::CanvasGroup> contentGroup;
    RECORD(MetaQuestsPopupAnimationsComponent);

    Engine::Task<> PlayShow(Engine::CancellationToken token = {});
    Engine::Task<> PlayHide(Engine::CancellationToken token = {});

private:
    void Fade(float at, float alpha, float seconds);

    Engine::Tweens& m_tweens;
    Engine::Sequence m_sequence;
};

// Add this to a window to animate its buttons when it opens.
class ButtonsArriveInTurn : public Engine::AreaPart {
public:
    explicit ButtonsArriveInTurn(Engine::Tweens& tweens) : m_tweens(tweens) {}

    float after = 0.15f;  // seconds until the first button appears
    float apart = 0.05f;  // seconds between two buttons
    RECORD(ButtonsArriveInTurn);

protected:
    void OnEnable() override;

private:
    Engine::Tweens& m_tweens;
};

inline constexpr std::string_view MoveInAnimationType = "MoveIn";
inline constexpr std::string_view MoveOutAnimationType = "MoveOut";
enum class MoveDirection : int32_t { Left, Right, Up, Down };

// Moves an area back to the position that it had at the first call of `Initialize`. Not used yet.
class MoveInScreenBehaviour : public UiAnimations::UiAnimation {
public:
    explicit MoveInScreenBehaviour(Engine::Tweens& tweens) : m_tweens(tweens) {}

    float duration = 0.5f;  // seconds
    Engine::Movement::Ease ease = Engine::Movement::Ease::InOutQuad;
    RECORD(MoveInScreenBehaviour);

    std::string_view AnimationType() const override { return MoveInAnimationType; }
    void Initialize() override;
    bool IsReadyToPlay() const override { return IsActive(); }
    Engine::Task<> PlayAsync(Engine::CancellationToken token) override;
    void Release() override {}

private:
    Engine::Tweens& m_tweens;
    std::optional<Engine::Vector2> m_startPosition;
};

}

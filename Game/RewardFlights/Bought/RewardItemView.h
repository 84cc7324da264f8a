#pragma once

#include "Engine/Interface/Image.h"
#include "Engine/Interface/Label.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"

namespace Game::RewardFlights::Bought {

// A reward in a window that shows several: a picture, and how many there are. When it is paid out, it goes with the clip
// "leave" of its template, or as the IRewardResolveAnimation beside it says. Without either it shrinks and fades.
class RewardItemView : public Engine::AreaPart, public Services::Windows::IRewardItemView {
public:
    explicit RewardItemView(Engine::Tweens& tweens) : m_tweens(tweens) {}

    Engine::Reference<Engine::Image> icon;
    Engine::Reference<Engine::CanvasGroup> canvasGroup;
    Engine::Reference<Engine::Object> root;  // what is moved; this object if there is none
    Engine::Reference<Engine::Label> amountText;
    RECORD(RewardItemView);

    void SetData(const Services::Rewards::GameRewardEntry& reward) { m_reward = reward; }
    void SetText(const std::string& text);
    void HideText();
    void SetVisible(bool isVisible);
    void SetIcon(const std::string& sprite);
    // What flies, if anything does.
    void SetTokenSprite(std::string_view sprite);

    Services::Rewards::RewardType Type() const override { return m_reward.type; }
    int32_t Amount() const override { return m_reward.amount; }
    Engine::Area& RectTransform() override { return *Root().Get<Engine::Area>(); }
    Engine::CanvasGroup* CanvasGroup() override { return canvasGroup.Get(); }
    Engine::Object& Root() override { return root ? *root : Owner(); }

    Engine::Task<> ResolveAsync(const Services::Windows::RewardResolveContext& context) override;
    // It keeps its place.
    void Consume() override;

private:
    Engine::Tweens& m_tweens;
    Services::Rewards::GameRewardEntry m_reward;
};

}

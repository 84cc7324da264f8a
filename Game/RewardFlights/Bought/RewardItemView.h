#pragma once

#include "Engine/Interface/Image.h"
#include "Engine/Interface/Label.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"

namespace Game::RewardFlights::Bought {

// A reward in a window, shown as an icon with its amount. ResolveAsync lets the reward leave the window. The template
// can define how: with a clip "leave", with an IRewardResolveAnimation on the same object, or with both. Otherwise the
// reward shrinks and fades out.
class RewardItemView : public Engine::AreaPart, public Services::Windows::IRewardItemView {
public:
    explicit RewardItemView(Engine::Tweens& tweens) : m_tweens(tweens) {}

    Engine::Reference<Engine::Image> icon;
    Engine::Reference<Engine::CanvasGroup> canvasGroup;
    Engine::Reference<Engine::Object> root;  // the object that is animated; null: this component's object
    Engine::Reference<Engine::Label> amountText;
    RECORD(RewardItemView);

    void SetData(const Services::Rewards::GameRewardEntry& reward) { m_reward = reward; }
    void SetText(const std::string& text);
    void HideText();
    void SetVisible(bool isVisible);
    void SetIcon(const std::string& sprite);
    // Sets the sprite of the tokens that fly to the counter. Does nothing if the reward flies without tokens.
    void SetTokenSprite(std::string_view sprite);

    Services::Rewards::RewardType Type() const override { return m_reward.type; }
    int32_t Amount() const override { return m_reward.amount; }
    Engine::Area& RectTransform() override { return *Root().Get<Engine::Area>(); }
    Engine::CanvasGroup* CanvasGroup() override { return canvasGroup.Get(); }
    Engine::Object& Root() override { return root ? *root : Owner(); }

    Engine::Task<> ResolveAsync(const Services::Windows::RewardResolveContext& context) override;
    // Makes the reward invisible. It still takes up space in the layout.
    void Consume() override;

private:
    Engine::Tweens& m_tweens;
    Services::Rewards::GameRewardEntry m_reward;
};

}

#pragma once

#include "Engine/Scene/Camera.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/Boosters/BoosterService.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Level {

struct IWildJokerSelectionPopupView : IContract {
    Signal<int32_t> StackPressed;  // index of the stack
    Signal<> ClosePressed;
    // Places a button over each stack.
    virtual void ShowStacks(const std::vector<WildJokerSelectionPlayStackData>& stacks, const Engine::Camera& camera) = 0;
    virtual void SetClosable(bool isClosable) = 0;
};

class WildJokerSelectionPopupView : public WindowView, public IWildJokerSelectionPopupView {
    void ShowStacks(const std::vector<WildJokerSelectionPlayStackData>& stacks, const Engine::Camera& camera) override;
    void SetClosable(bool isClosable) override { m_closeButton->SetActive(isClosable); }

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Object> m_closeButton{this, "Close"};
    Control<Object> m_stacks{this, "Stacks"};
};

// Lets the player choose the stack for a joker.
class WildJokerSelectionPopupPresenter : public Presenter<IWildJokerSelectionPopupView, WildJokerSelectionPopupPayload> {
    using Presenter::Presenter;

    static constexpr const char* CardSelectionSortingLayerName = "CardSelection";

    void Initialize() override;
    void Release() override { SetSelectionSorting(false); }

    void ShowStacks(Object& playStacks, const std::vector<WildJokerSelectionPlayStackData>& stacks);
    void SetSelectionSorting(bool isActive);
    bool CanClose() const;

    Task<> OnStackPressed(int32_t index);
    Task<> OnClosePressed();
    Task<> PlayFeedbackAndClose(Services::LayerCommunication::WildJokerSelectionPopupUpdateEvent result);

    Velmora::Layers::LayerCommunicatorService& m_layers = Get();
    Services::Saves::UserDataService& m_userData = Get();
    std::vector<WildJokerSelectionPlayStackData> m_stacks;
    Engine::Handle<Object> m_playStacks;  // parent of the board's play stacks
    Engine::Handle<Object> m_shade;
    bool m_isClosing = false;
};

}

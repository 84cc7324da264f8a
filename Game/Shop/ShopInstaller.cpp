#include "Game/Shop/ShopInstaller.h"

#include "Engine/Application/Application.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Shop/CoinsGrid.h"
#include "Game/Shop/Packs/PackViews.h"
#include "Game/Shop/PaymentChoicePopup.h"
#include "Game/Shop/ReviveOfferProducts.h"
#include "Game/Shop/ShopWindowPresenter.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::Shop {

using Engine::Container;

void InstallShop(Container& container) {
    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<PaymentChoicePopupPresenter, PaymentChoicePopupView>()
        .As(GameWindowsNames::PaymentChoicePopup)
        .WithReference("Shop/PaymentChoice", Velmora::Windows::Looks::Both);
    Register<ReviveOfferContentSearcher, Services::Purchases::IPackContentSearcher>(container);
    Register<ShopRewardProcessor, IPurchaseRewardProcessor>(container);
    Register<ReviveMovesOfferProcessor, IPurchaseRewardProcessor>(container);
    Register<SpecialPackViewContentBuilder>(container);
    Register<RewardedCoins>(container);
    windows.RegisterPresenter<ShopWindowPresenter, ShopWindowView>()
        .As(GameWindowsNames::ShopView)
        .WithReference("Shop/ShopWindow", Velmora::Windows::Looks::Both);
}

void AddShopTypes(Engine::Application& application) {
    application.types.Add<PriceButton>("PriceButton");
    application.types.Add<CoinsGrid>("CoinsGrid");
    application.types.Add<FormattedPackContentItemView>("FormattedPackContentItem");
    application.types.Add<PackContentIconBounceAnimator>("PackContentIconBounce", application.tweens);
}

}

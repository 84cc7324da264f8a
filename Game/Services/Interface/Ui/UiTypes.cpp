#include "Game/Services/Interface/Ui/UiTypes.h"

#include "Engine/Application/Application.h"
#include "Game/Services/Content/Audio/ButtonWithAudio.h"
#include "Game/Services/Interface/Ui/CascadeEventAnimations.h"
#include "Game/Services/Interface/Ui/DarkGround.h"
#include "Game/Services/Interface/Ui/Flights/ScatterFlyToTargetResolve.h"
#include "Game/Services/Interface/Ui/Layouts/GridGroups.h"
#include "Game/Services/Interface/Ui/Paginator/PaginatorPeekFitter.h"
#include "Game/Services/Interface/Ui/Paginator/PaginatorView.h"
#include "Game/Services/Interface/Ui/PopupAnimations.h"
#include "Game/Services/Interface/Ui/ProgressBarComponent.h"
#include "Game/Services/Interface/Ui/SmallViews.h"
#include "Game/Services/Interface/Ui/Sorting.h"
#include "Game/Services/Interface/Ui/Themes.h"
#include "Game/Services/Interface/UiTokens/UiTokensService.h"
#include "Game/Services/Interface/Widgets/WidgetColumnView.h"
#include "Game/Services/Interface/Widgets/WidgetResolveAnimations.h"
#include "Modules/Input/Buttons.h"

namespace Game::Services::Ui {

void AddUiTypes(Engine::Application& application) {
    auto& types = application.types;
    auto& tweens = application.tweens;
    types.Add<CanvasSortingOrderComponent>("CanvasSortingOrder");
    types.Add<ParticleSystemSortingOrder>("ParticleSystemSortingOrder");
    types.Add<CenteredRowGridLayoutGroup>("CenteredRowGridLayoutGroup");
    types.Add<WinScreenCenteredRowGridLayoutGroup>("WinScreenCenteredRowGridLayoutGroup");
    types.Add<AdaptivePackGridLayoutGroup>("AdaptivePackGridLayoutGroup");
    types.Add<CenteredLastRowGridLayoutGroup>("CenteredLastRowGridLayoutGroup");
    types.Add<ClampedHorizontalSizeFitter>("ClampedHorizontalSizeFitter");

    types.Add<Darkens>("Darkens");
    types.Add<Shade>("Shade");
    types.Add<ButtonsArriveInTurn>("ButtonsArriveInTurn", tweens);
    types.Add<DarkGround>("DarkGround", tweens, application.templates);
    types.Add<ProgressBarComponent>("ProgressBar", tweens);
    types.Add<MetaQuestsPopupAnimationsComponent>("MetaQuestsPopupAnimations", tweens);
    types.Add<MoveInScreenBehaviour>("MoveInScreen", tweens);
    types.Add<LoaderRotator>("LoaderRotator", tweens);
    types.Add<PaginatorView>("Paginator", application.frame, application.templates, application.interface, tweens);

    types.Add<MainFlow::ScatterFlyToTargetResolve>("MainFlowScatterFlyToTarget", tweens, application.frame,
                                                   application.templates);
    types.Add<Rewards::ScatterFlyToTargetResolve>("ScatterFlyToTarget", tweens, application.frame, application.templates);

    types.Add<PaginatorPeekFitter>("PaginatorPeekFitter");
    types.Add<RewardCoinsMultiplierComponent>("RewardCoinsMultiplier");
    types.Add<RewardedButtonLimitationView>("RewardedButtonLimitation");
    types.Add<RightToLeftUIAdapter>("RightToLeftUIAdapter");
    types.Add<ThemeDifficultyComponentsOrchestrator>("ThemeDifficultyComponentsOrchestrator");
    types.Add<ThemeGraphicColorSwapComponent>("ThemeGraphicColorSwap");
    types.Add<ThemeImageSpriteSwapComponent>("ThemeImageSpriteSwap");
    types.Add<ThemeObjectStatusSwapComponent>("ThemeObjectStatusSwap");
    types.Add<CascadeEventBarRewardChangeAnimationTrigger>("CascadeEventBarRewardChange");
    types.Add<DynamicRewardView>("DynamicReward");
    types.Add<UiTokens::UiTokenComponent>("UiToken");
    types.Add<Audio::ButtonWithAudio>("ButtonWithAudio");
    types.Add<Velmora::Input::ButtonWithVibration>("ButtonWithVibration");
    types.Add<Velmora::Input::WebRedirectionButton>("WebRedirectionButton");
    types.Add<Widgets::WidgetColumnView>("WidgetColumn");
    types.Add<Widgets::RaceProgressWidgetResolveAnimation>("RaceProgressWidgetResolve");
    types.Add<Widgets::WinStreakKeysWidgetResolveAnimation>("WinStreakKeysWidgetResolve", tweens, application.templates);
    types.Add<Widgets::DiggingTokensWidgetResolveAnimation>("DiggingTokensWidgetResolve", tweens, application.templates);
    types.Add<Widgets::PiggyBankCoinsWidgetResolveAnimation>("PiggyBankCoinsWidgetResolve", tweens, application.templates);
}

}

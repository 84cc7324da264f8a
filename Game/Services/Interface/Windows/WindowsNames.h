#pragma once

#include "Modules/Windows/WindowId.h"

// Ids of the windows. Most are in GameWindowsNames. WindowsNames has the windows that are not specific to this game.
namespace Game::Services::Windows {

namespace WindowsNames {

using Velmora::Windows::WindowId;

inline constexpr WindowId AdsPreferences{"AdsPreferences"};
inline constexpr WindowId DeleteMyDataPopup{"DeleteMyDataPopup"};
inline constexpr WindowId GameplayWindow{"GameplayWindow"};
inline constexpr WindowId LogoWindow{"LogoWindow"};
inline constexpr WindowId LoseWithTryPopup{"LoseWithTryPopup"};
inline constexpr WindowId LosePopup{"LosePopup"};
inline constexpr WindowId MainWindow{"MainWindow"};
inline constexpr WindowId PauseWindow{"PauseWindow"};
inline constexpr WindowId PrivacySettingsWindow{"PrivacySettingsWindow"};
inline constexpr WindowId SettingsWindow{"SettingsWindow"};
inline constexpr WindowId TransitionWindow{"TransitionWindow"};
inline constexpr WindowId WinWindow{"WinWindow"};
inline constexpr WindowId RateUs{"RateUs"};

}

// Some ids differ from the names of their constants. Leave them as they are, because analytics and the configuration
// use them.
namespace GameWindowsNames {

using Velmora::Windows::WindowId;

inline constexpr WindowId AdBreak{"AdBreak"};
inline constexpr WindowId AboutPopupView{"AboutPopupView"};
inline constexpr WindowId ContactUs{"ContactUs"};
inline constexpr WindowId LoseWindow{"LoseWindow"};
inline constexpr WindowId ShopView{"ShopView"};
inline constexpr WindowId ShopWinScreen{"ShopWinScreen"};
inline constexpr WindowId UpdatePopup{"UpdatePopup"};
inline constexpr WindowId CompensationPopup{"CompensationPopup"};
inline constexpr WindowId BubbleBanner{"BubbleBanner"};
inline constexpr WindowId WinStreakInfoPopup{"WinStreakInfoPopup"};
inline constexpr WindowId WinStreakWidgetView{"WinStreakWidgetView"};
inline constexpr WindowId WinStreakMainScreen{"WinStreakMainScreen"};
inline constexpr WindowId WinStreakAreYouSurePopup{"WinStreakAreYouSurePopup"};
inline constexpr WindowId WinStreakWinPopup{"WinStreakWinPopup"};
inline constexpr WindowId SomethingWentWrongPopup{"SomethingWentWrongPopup"};
inline constexpr WindowId WildJokerTutorialPopup{"WildJokerTutorialPopup"};
inline constexpr WindowId NoMovesPopupV2{"NoMovesPopupV2"};
inline constexpr WindowId LoadingScreen{"LoadingScreen"};
inline constexpr WindowId StartupLoadingScreen{"StartupLoadingScreen"};
inline constexpr WindowId RateUsStars{"RateUsStars"};
inline constexpr WindowId ChangeLocalePopup{"ChangeLocalePopup"};
inline constexpr WindowId ChangeLocaleConfirmPopup{"ChangeLocaleConfirmPopup"};
inline constexpr WindowId WeekendRaceJoinPopup{"WeekendRaceJoinPopup"};
inline constexpr WindowId WeekendRaceTable{"WeekendRaceTable"};
inline constexpr WindowId WeekendRaceTutorialPopup{"WeekendRaceTutorialPopup"};
inline constexpr WindowId WeekendRaceRewardPopup{"WeekendRaceRewardPopup"};
inline constexpr WindowId StarterOfferPopup{"StarterOfferPopup"};
inline constexpr WindowId DecoyOfferPopup{"DecoyOfferPopup"};
inline constexpr WindowId PiggyBankPopup{"PiggyBankPopup"};
inline constexpr WindowId PiggyBankInfoPopup{"PiggyBankInfoPopup"};
inline constexpr WindowId AlternativePiggyBankInfoPopup{"AlternativePiggyBankInfoPopup"};
inline constexpr WindowId InGameStreakTutorialPopup{"InGameStreakTutorialPopup"};
inline constexpr WindowId DailyRewardsPopup{"DailyRewardsPopup"};
inline constexpr WindowId DailyRewardsGiftPopup{"DailyRewardsGiftPopup"};
inline constexpr WindowId RewardedWinScreen{"RewardedWinScreen"};
inline constexpr WindowId RewardsScreen{"RewrdsScreen"};
inline constexpr WindowId WildJokerSelectionPopup{"WildJokerSelectionPopup"};
inline constexpr WindowId CascadeEventPopup{"CascadeEventPopup"};
inline constexpr WindowId AreYouSureGeneralPopup{"AreYouSureGeneralPopup"};
inline constexpr WindowId LockersTutorialPopup{"LockersTutorialPopup"};
inline constexpr WindowId GoldenCardTutorialPopup{"GoldenCardTutorialPopup"};
inline constexpr WindowId LevelFailedPopup{"LevelFailedPopup"};
inline constexpr WindowId LevelRestartConfirmationPopup{"LevelRestartConfirmationPopup"};
inline constexpr WindowId CloudSaveNeedUpdatePopup{"CloudSaveNewerPopup"};
inline constexpr WindowId CloudSaveConflictPopup{"CloudSaveConflictPopup"};
inline constexpr WindowId CloudSaveOverwriteConfirmPopup{"CloudSaveOverwriteConfirmPopup"};
inline constexpr WindowId SocialLoginRestartPopup{"SocialLoginRestartPopup"};
inline constexpr WindowId SocialLoginAnotherSaveFound{"SocialLoginAnotherSaveFound"};
inline constexpr WindowId NeedMoreLivesPopup{"NeedMoreLivesPopup"};
inline constexpr WindowId Hood{"Hood"};
inline constexpr WindowId MetaQuestsPopup{"MetaQuestsPopup"};
inline constexpr WindowId MetaGalleryWindow{"MetaGalleryWindow"};
inline constexpr WindowId NavigationBar{"NavigationBar"};
inline constexpr WindowId PuzzleCardTutorialPopup{"PuzzleCardTutorialPopup"};
inline constexpr WindowId MainWindowWebGL{"MainWindowWebGL"};
inline constexpr WindowId PuzzleEventArtworkPopupView{"PuzzleEventArtworkPopupView"};
inline constexpr WindowId PuzzleEventGalleryScreenView{"PuzzleEventGalleryScreenView"};
inline constexpr WindowId PuzzleEventTutorialPopupView{"PuzzleEventTutorialPopupView"};
inline constexpr WindowId PuzzleEventWelcomeUnderLevelPopupView{"PuzzleEventWelcomeUnderLevelPopupView"};
inline constexpr WindowId PuzzleEventWelcomePopupRewardView{"PuzzleEventWelcomeGiftPopupView"};
inline constexpr WindowId PuzzleEventBackground{"PuzzleEventBackground"};
inline constexpr WindowId PuzzleEventRewardScreen{"PuzzleEventRewardScreen"};
inline constexpr WindowId MiniGameWindow{"MiniGameWindow"};
inline constexpr WindowId OrderedCategoryTutorialPopup{"OrderedCategoryTutorialPopup"};
inline constexpr WindowId DiggingScreen{"DiggingScreen"};
inline constexpr WindowId DiggingTokenOfferPopup{"DiggingTokenOfferPopup"};
inline constexpr WindowId DiggingInfoPopup{"DiggingInfoPopup"};
inline constexpr WindowId DiggingStageRewardPopup{"DiggingStageRewardPopup"};
inline constexpr WindowId MagnetCardTutorialPopup{"MagnetCardTutorialPopup"};
inline constexpr WindowId MagnetCardPuzzleTutorialPopup{"MagnetCardPuzzleTutorialPopup"};
inline constexpr WindowId HammerCardTutorialPopup{"HammerCardTutorialPopup"};
inline constexpr WindowId HammerCardLockerTutorialPopup{"HammerCardLockerTutorialPopup"};
inline constexpr WindowId StarterBoosterSelectionPopup{"StarterBoosterSelectionPopup"};
inline constexpr WindowId StarterBoosterSelectionPopupFailLevel{"StarterBoosterSelectionPopupFailLevel"};
inline constexpr WindowId LavaQuestStartPopup{"LavaQuestStartPopup"};
inline constexpr WindowId LavaQuestCooldownPopup{"LavaQuestCooldownPopup"};
inline constexpr WindowId LavaQuestWindow{"LavaQuestWindow"};
inline constexpr WindowId LavaQuestTutorialPopup{"LavaQuestTutorialPopup"};
inline constexpr WindowId LavaQuestRewardScreen{"LavaQuestRewardScreen"};
inline constexpr WindowId EndlessTreasurePopup{"EndlessTreasurePopup"};
inline constexpr WindowId EndlessTreasureGiftPopup{"EndlessTreasureGiftPopup"};
inline constexpr WindowId PaymentChoicePopup{"PaymentChoicePopup"};
inline constexpr WindowId BirthdayOfferPopup{"BirthdayOfferPopup"};

}

}

#pragma once

// Names and values in analytics events. The analytics server expects exactly these texts, so do not change them.
namespace Game::Services::Analytics {

// Names of events.
namespace AnalyticsEvents {
inline constexpr const char* PopupShow = "g_popup_show";
inline constexpr const char* PopupClick = "g_popup_click";
inline constexpr const char* ScreenShow = "g_screen_show";
inline constexpr const char* ScreenAction = "g_screen_action";
inline constexpr const char* TokenCollected = "g_token_collected";
inline constexpr const char* TokenSpent = "g_token_spent";
inline constexpr const char* LiveOpsPhaseStart = "g_liveops_phase_start";
inline constexpr const char* LiveOpsPhaseFinish = "g_liveops_phase_finish";
inline constexpr const char* ItemCollected = "g_item_collected";
inline constexpr const char* ItemUsed = "g_item_used";
inline constexpr const char* StartLevel = "g_start_level";
inline constexpr const char* ContinueLevel = "g_continue_level";
inline constexpr const char* FinishLevel = "g_finish_level";
inline constexpr const char* ExitLevel = "g_exit_level";
inline constexpr const char* TutorialStep = "g_tutorial_step";
inline constexpr const char* RaceStateChanged = "g_race_state_changed";
}

// Names of parameters, and some of their values.
namespace AnalyticsParams {
inline constexpr const char* Placement = "placement";
inline constexpr const char* UserId = "user_id";
inline constexpr const char* Environment = "environment";
inline constexpr const char* LevelType = "level_type";
inline constexpr const char* LevelOrder = "level_order";
inline constexpr const char* LevelId = "balance_id";
inline constexpr const char* LevelDifficulty = "difficulty";
inline constexpr const char* LevelResult = "result";
inline constexpr const char* CardsAmount = "cards_amount";
inline constexpr const char* Hash = "hash";
inline constexpr const char* PayerStatus = "payer_status";
inline constexpr const char* PaywallAttempt = "paywall_attempt";
inline constexpr const char* LockersAmount = "lockers_amount";
inline constexpr const char* KeysAmount = "keys_amount";
inline constexpr const char* IsLockersApplyFailed = "lockers_apply_failed";
inline constexpr const char* PuzzleCardsAmount = "puzzle_cards_amount";
inline constexpr const char* PuzzleCardsCollected = "puzzle_cards_collected";
inline constexpr const char* GoldCardsAmount = "gold_cards_amount";
inline constexpr const char* GoldCardsCollected = "gold_cards_collected";
inline constexpr const char* VisualFeedbackShows = "visual_feedback_shows";
inline constexpr const char* DynamicDifficultyApplied = "dynamic_difficulty_applied";
inline constexpr const char* DynamicDifficultyPenalty = "dynamic_difficulty_penalty";
inline constexpr const char* DynamicWinrate = "dynamic_win_rate";
inline constexpr const char* OrderedCategoryAmount = "ordered_category_amount";
inline constexpr const char* OrderedCategoryCollected = "ordered_category_collected";
inline constexpr const char* LevelRewardMultiplier = "level_reward_multiplier";
inline constexpr const char* Category = "category";
inline constexpr const char* RejectReason = "reject_reason";
inline constexpr const char* CategoryWrongStart = "category_wrong_start";
inline constexpr const char* WordWrongOrder = "word_wrong_order";
inline constexpr const char* HomeWrongOrder = "home_wrong_order";
inline constexpr const char* ItemName = "item_name";
inline constexpr const char* ItemAmount = "item_amount";
inline constexpr const char* Source = "item_source";
inline constexpr const char* ItemDiff = "item_diff";
inline constexpr const char* Reason = "reason";
inline constexpr const char* TimeToStepKey = "sec_count";
inline constexpr const char* MovesKey = "moves_amount";
inline constexpr const char* CategoriesKey = "categories_amount";
inline constexpr const char* HintUsedKey = "hint_used";
inline constexpr const char* UndoUsedKey = "undo_used";
inline constexpr const char* JokerUsedKey = "joker_used";
inline constexpr const char* AddMovesKey = "add_moves_used";
inline constexpr const char* AddedMovesKey = "add_moves_amount";
inline constexpr const char* MovesUsed = "moves_used";
inline constexpr const char* CoinsAmount = "coins_amount";
inline constexpr const char* HintAmount = "hint_amount";
inline constexpr const char* JokerAmount = "joker_amount";
inline constexpr const char* HammerCardBalance = "hammer_card_balance";
inline constexpr const char* MagnetCardBalance = "magnet_card_balance";
inline constexpr const char* HammerCardActive = "hammer_card_active";
inline constexpr const char* MagnetCardActive = "magnet_card_active";
inline constexpr const char* AdsRemoved = "ads_removed";
inline constexpr const char* LocaleName = "locale_name";
inline constexpr const char* LockersUnlocked = "lockers_unlocked";
inline constexpr const char* KeysCollected = "keys_collected";
inline constexpr const char* UiVersion = "ui_version";
inline constexpr const char* Section = "section_name";
inline constexpr const char* ContentName = "content_name";
inline constexpr const char* ContentId = "content_id";
inline constexpr const char* TransactionId = "store_transaction_id";
inline constexpr const char* Content = "content";
inline constexpr const char* StoreCurrency = "store_currency";
inline constexpr const char* StoreRevenue = "store_revenue";
inline constexpr const char* AfCurrency = "af_currency";
inline constexpr const char* AfQuantity = "af_quantity";
inline constexpr const char* AfRevenue = "af_revenue";
inline constexpr const char* PaymentProcessor = "payment_processor";
inline constexpr const char* ProcessorTransactionId = "processor_transaction_id";
inline constexpr const char* VerificationStatus = "verification_status";
inline constexpr const char* SubEvent = "sub_event";
inline constexpr const char* FailLog = "fail_log";
inline constexpr const char* CategoryName = "category_name";
inline constexpr const char* CategoryType = "category_type";
inline constexpr const char* Status = "status";
inline constexpr const char* RewardedAmount = "rewarded_amount";
inline constexpr const char* ScreenName = "screen_name";
inline constexpr const char* Action = "action";
inline constexpr const char* ActionType = "action_type";
inline constexpr const char* Context = "context";
inline constexpr const char* OfferIteration = "offer_iteration";
inline constexpr const char* MailId = "mail_id";
inline constexpr const char* StepKey = "step_order";
inline constexpr const char* TutorialType = "tutorial_type";
inline constexpr const char* SimulationAttempts = "simulation_attempts";
inline constexpr const char* StrategyType = "strategy_type";
inline constexpr const char* RandomSeed = "random_seed";
inline constexpr const char* StableMoves = "stable_moves";
inline constexpr const char* IsSuccessful = "is_successful";
inline constexpr const char* AssetKey = "asset_key";
inline constexpr const char* ContentLength = "content_length";
inline constexpr const char* AssetSize = "asset_size";
inline constexpr const char* DownloadTime = "download_time";
inline constexpr const char* ErrorType = "error_type";
inline constexpr const char* NoResponseError = "no_response_error";
inline constexpr const char* ServerError = "server_error";
inline constexpr const char* DataCorruptionError = "data_corruption_error";
inline constexpr const char* CardsLeftAmount = "cards_left_amount";
inline constexpr const char* LivesAmount = "lives_amount";
inline constexpr const char* LivesState = "lives_state";
inline constexpr const char* StreakActionsSuccess = "streak_actions_success";
inline constexpr const char* StreakActionsFail = "streak_actions_fail";
inline constexpr const char* StreakTiersCompleted = "streak_tiers_completed";
inline constexpr const char* IngameStreak = "ingame_streak";
inline constexpr const char* RaceId = "race_id";
inline constexpr const char* RaceState = "race_state";
inline constexpr const char* RaceLevelsGoal = "race_levels_goal";
inline constexpr const char* RaceLevelsDone = "race_levels_done";
inline constexpr const char* RacePlace = "race_place";
inline constexpr const char* RaceRemainSec = "event_time_left_sec";
inline constexpr const char* Coins = "coins";
inline constexpr const char* LavaQuestEventId = "lava_quest_event_id";
inline constexpr const char* LavaQuestPhase = "lava_quest_phase";
inline constexpr const char* LavaQuestStage = "lava_quest_stage";
inline constexpr const char* PaidRestoreEnabled = "paid_restore_enabled";
inline constexpr const char* RestoreIteration = "restore_iteration";
inline constexpr const char* RestorePrice = "restore_price";
inline constexpr const char* RestoreStockUsed = "restore_stock_used";
inline constexpr const char* FailReason = "fail_reason";
inline constexpr const char* FailDetails = "fail_details";
inline constexpr const char* LiveOpsIDParameterName = "liveops_id";
inline constexpr const char* TokenLostParameterName = "event_crowns_lost";
inline constexpr const char* LiveopsType = "liveops_type";
inline constexpr const char* TokenType = "token_type";
inline constexpr const char* TokenSource = "token_source";
inline constexpr const char* StageId = "stage_id";
inline constexpr const char* TokensAmount = "tokens_amount";
inline constexpr const char* TokensDiff = "tokens_diff";
inline constexpr const char* MultiplierType = "multiplier";
inline constexpr const char* MultiplierValue = "multiplier_value";
inline constexpr const char* StageNum = "stage_num";
inline constexpr const char* PhaseNum = "phase_num";
inline constexpr const char* TimeLeft = "time_left";
inline constexpr const char* Seed = "seed";
inline constexpr const char* UpdateReason = "update_reason";
inline constexpr const char* AdaptiveAdsEnabled = "adaptive_ads_enabled";
inline constexpr const char* InterStartLevel = "inter_start_level";
inline constexpr const char* InterCooldown = "inter_cooldown";
inline constexpr const char* InterWelcomeCooldown = "inter_welcome_cooldown";
inline constexpr const char* InterRewardedCooldown = "inter_rewarded_cooldown";
inline constexpr const char* IngameInterCooldown = "ingame_inter_cooldown";
inline constexpr const char* IngameInterLimits = "ingame_inter_limits";
inline constexpr const char* RvLimits = "rv_limits";
inline constexpr const char* RvPlacementLimits = "rv_placement_limits";
}

// Values of the parameter "placement": where something was shown, pressed, received or spent.
namespace AnalyticsPlacements {
inline constexpr const char* Main = "main";
inline constexpr const char* NeedMoreLives = "need_more_lives";
inline constexpr const char* Win = "win";
inline constexpr const char* NeedMoreMagnetCard = "need_more_magnet_card";
inline constexpr const char* NoMovesPopup = "no_moves_left";
inline constexpr const char* NeedMoreHammerCard = "need_more_hammer_card";
inline constexpr const char* OutOfMoves = "out_of_moves";
inline constexpr const char* MagnetCard = "magnet_card";
inline constexpr const char* BoosterJoker = "booster_joker";
inline constexpr const char* HammerCard = "hammer_card";
inline constexpr const char* BoosterUndo = "booster_undo";
inline constexpr const char* Fail = "fail";
inline constexpr const char* BoosterHint = "booster_hint";
inline constexpr const char* LavaQuestReward = "lava_quest_reward";
inline constexpr const char* Gameplay = "in_game";
inline constexpr const char* LavaQuestStart = "lava_quest_start";
inline constexpr const char* Idfa = "install";
inline constexpr const char* LavaQuestIcon = "lava_quest_icon";
inline constexpr const char* RestoreStock = "restore_stock";
inline constexpr const char* Auto = "auto";
inline constexpr const char* PaidRestoreStock = "paid_restore_stock";
inline constexpr const char* Meta = "meta";
}

// Values of the parameter "placement" for loading screens: the screen that the player comes from, or the reason for loading.
namespace LoadingScreenPlacementKeys {
inline constexpr const char* Game = "game";
inline constexpr const char* Win = "win";
inline constexpr const char* Lose = "lose";
inline constexpr const char* Settings = "settings";
inline constexpr const char* ChangeLocale = "change_locale";
inline constexpr const char* Purchase = "purchase";
inline constexpr const char* RefreshShopContent = "shop";
inline constexpr const char* RestorePurchase = "restore_purchase";
inline constexpr const char* LoadingLevel = "loading_level";
}

// Names of screens and of actions on them.
namespace ScreenAnalyticsKeys {
inline constexpr const char* Main = "main";
inline constexpr const char* GameScreen = "gamescreen";
inline constexpr const char* Gameplay = "in_game";
inline constexpr const char* Close = "close";
inline constexpr const char* Start = "start";
inline constexpr const char* Settings = "settings";
inline constexpr const char* Language = "language";
inline constexpr const char* About = "about";
inline constexpr const char* AboutPopup = "about_popup";
inline constexpr const char* PrivacySettings = "privacy_settings";
inline constexpr const char* NoMoves = "no_moves_left";
inline constexpr const char* Win = "win";
inline constexpr const char* Fail = "fail";
inline constexpr const char* Shop = "shop";
inline constexpr const char* OutOfMoves = "out_of_moves";
inline constexpr const char* RateUs = "rate_us";
inline constexpr const char* RateUsStars = "rate_us_stars";
inline constexpr const char* ForcedPopup = "forced_update";
inline constexpr const char* SoftPopup = "soft_update";
inline constexpr const char* Update = "update";
inline constexpr const char* Loading = "loading";
inline constexpr const char* Joker = "joker";
inline constexpr const char* PuzzleCard = "puzzle_card";
inline constexpr const char* OrderedCategory = "ordered_category";
inline constexpr const char* AdBreak = "ad_break";
inline constexpr const char* NoInternet = "connection_lost";
inline constexpr const char* ServerConnectionLost = "server_connection_lost";
inline constexpr const char* CloudSave = "cloud_save";
inline constexpr const char* SocialLoginSaveFound = "social_login_save_found";
inline constexpr const char* LoadSave = "load_save";
inline constexpr const char* TutorialJoker = "tutorial_joker";
inline constexpr const char* TutorialPuzzleCard = "tutorial_puzzle_card";
inline constexpr const char* TutorialOrderedCategory = "tutorial_ordered_category";
inline constexpr const char* HomeAction = "main";
inline constexpr const char* AdsPreference = "ads_preference";
inline constexpr const char* DeleteMyData = "delete_my_data";
inline constexpr const char* Vibration = "vibration";
inline constexpr const char* Sound = "sound";
inline constexpr const char* Music = "music";
inline constexpr const char* RestartAction = "restart";
inline constexpr const char* AddMoves = "add_moves";
inline constexpr const char* Terms = "terms";
inline constexpr const char* Policy = "policy";
inline constexpr const char* UseJoker = "use_joker";
inline constexpr const char* Yes = "yes";
inline constexpr const char* No = "no";
inline constexpr const char* Cancel = "cancel";
inline constexpr const char* Apply = "apply";
inline constexpr const char* SendEmail = "send_email";
inline constexpr const char* ContactUs = "contact_us";
inline constexpr const char* Coins = "coins";
inline constexpr const char* Rewarded = "rewarded";
inline constexpr const char* InAp = "iap";
inline constexpr const char* RestoreProcess = "restore_process";
inline constexpr const char* ClaimAction = "claim";
inline constexpr const char* CompensationPopupName = "reset_gift";
inline constexpr const char* DailyRewards = "daily_rewards";
inline constexpr const char* DailyRewardsGift = "daily_rewards_gift";
inline constexpr const char* AreYouSure = "are_you_sure";
inline constexpr const char* WinStreakAward = "winstreak_award";
inline constexpr const char* WinStreakTutor = "winstreak_tutor";
inline constexpr const char* WinStreak = "win_streak";
inline constexpr const char* WinStreakTutorAction = "tutor";
inline constexpr const char* WinStreakClaimAction = "claim";
inline constexpr const char* Play = "play";
inline constexpr const char* CascadeEvents = "cascade_events";
inline constexpr const char* StarterOffer = "starter_offer";
inline constexpr const char* PaymentChoice = "payment_choice";
inline constexpr const char* Buy = "buy";
inline constexpr const char* DecoyOffer = "decoy_offer";
inline constexpr const char* Widget = "widget";
inline constexpr const char* BoosterUndo = "booster_undo";
inline constexpr const char* BoosterHint = "booster_hint";
inline constexpr const char* BoosterJoker = "booster_joker";
inline constexpr const char* BoosterHammer = "booster_hammer";
inline constexpr const char* BoosterMagnet = "booster_magnet";
inline constexpr const char* ScreenAttConsent = "att_consent";
inline constexpr const char* Allow = "allow";
inline constexpr const char* AskNotToTrack = "ask_not_to_track";
inline constexpr const char* Restricted = "restricted";
inline constexpr const char* InGameStreakTutorial = "ingame_streak_tutorial";
inline constexpr const char* PiggyBank = "piggy_bank";
inline constexpr const char* PiggyBankTutorial = "piggy_bank_tutorial";
inline constexpr const char* EndlessTreasure = "endless_treasure";
inline constexpr const char* EndlessTreasureGift = "endless_treasure_gift";
inline constexpr const char* LevelFailed = "level_failed";
inline constexpr const char* NeedMoreLives = "need_more_lives";
inline constexpr const char* GetLife = "get_life";
inline constexpr const char* LivesClick = "lives_click";
inline constexpr const char* WinStreakAreYouSure = "winstreak_are_you_sure";
inline constexpr const char* LivesAreYouSure = "lives_are_you_sure";
inline constexpr const char* TryAgain = "restart";
inline constexpr const char* RestoreStockClick = "restore_stock_click";
inline constexpr const char* RestoreStockRestart = "restore_stock_restart";
inline constexpr const char* LevelStart = "level_start";
inline constexpr const char* LavaQuest = "lava_quest";
inline constexpr const char* OrderedCategoryError = "ordered_category_error";
inline constexpr const char* LevelRewardMultiplier = "level_reward_multiplier";
inline constexpr const char* SocialLoginRestartToApply = "social_login_restart_to_apply";
}

// Reasons for spending an item.
namespace CurrencyAnalyticsReasons {
inline constexpr const char* AddMoves = "add_moves";
inline constexpr const char* Joker = "booster_joker";
inline constexpr const char* Hint = "booster_hint";
inline constexpr const char* Undo = "booster_undo";
inline constexpr const char* RestoreStock = "paid_restore_stock";
inline constexpr const char* AddLife = "add_life";
inline constexpr const char* MagnetCard = "magnet_card";
inline constexpr const char* HammerCard = "hammer_card";
inline constexpr const char* MetaPurchaseObject = "meta_purchase_object";
inline constexpr const char* MetaCompleteRegion = "meta_complete_region";
}

// Sources of received items.
namespace CurrencyAnalyticsSources {
inline constexpr const char* Source = "shop";
inline constexpr const char* ExtraMovesSource = "extra_moves";
inline constexpr const char* FreeCoinsSource = "shop_rewarded";
inline constexpr const char* Compensation = "reset_gift";
inline constexpr const char* DailyRewards = "daily_rewards";
inline constexpr const char* StarterBalanceSource = "starter_balance";
}

}

#include "Game/LiveOps/PiggyBank/PiggyBankService.h"

#include <algorithm>

#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Content/Localization/ILocalizationManager.h"
#include "Game/Services/Foundation/Saves/OfferShows.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::LiveOps::PiggyBank {

using Services::Analytics::ScreenAnalyticsKeys::PiggyBank;

Task<> PiggyBankService::InitializeAsync() {
    UpdatePreviousCoinsProgress();
    return OfferService::InitializeAsync();
}

std::optional<Ticks> PiggyBankService::GetCurrentTimer() const {
    const auto period = m_lifecycle.TryGetCurrentSchedulePeriod();
    return period ? std::optional(period->end - *m_timer.CurrentTime()) : std::nullopt;
}

Art PiggyBankService::GetArt() const {
    const std::string locale = Get<Services::Localization::ILocalizationManager>().SelectedLocaleCode();
    return Services::Texts::EqualIgnoringCase(locale, "tr") ? Art::Alternative : Art::Main;
}

bool PiggyBankService::IsCurrentOfferRoyal() const {
    const auto* type = GetCurrentOfferTypeConfig();
    return type && type->isRoyal;
}

std::optional<int32_t> PiggyBankService::MinTargetCoins() const {
    const auto* type = GetCurrentOfferTypeConfig();
    return type ? std::optional(type->minTargetCoins) : std::nullopt;
}

bool PiggyBankService::IsPurchaseAvailable() const {
    const auto least = MinTargetCoins();
    return least && EarnedCoins() >= *least;
}

float PiggyBankService::GetCoinsProgress() const {
    const auto* type = GetCurrentOfferTypeConfig();
    return type ? static_cast<float>(EarnedCoins()) / static_cast<float>(type->maxTargetCoins) : 0;
}

bool PiggyBankService::PrepareForCoins() {
    if (!HasActiveOfferShow()) {
        m_isOfferActive = false;
        return m_lifecycle.TakesCoinsWithoutTime();
    }
    if (!m_isOfferActive) m_isActiveOfferShown = false;
    m_isOfferActive = true;
    if (!m_timer.IsRunning()) StartTimer();
    return true;
}

void PiggyBankService::AddCoins(int32_t coins, bool isShownByWidget) {
    if (!PrepareForCoins()) return;
    UpdatePreviousCoinsProgress();
    m_hasWidgetProgressAnimation = isShownByWidget;
    const auto* type = GetCurrentOfferTypeConfig();
    if (!type) return;

    int32_t& earned = Data<Saves::PiggyBankData>().earnedCoins;
    const int32_t before = earned;
    // The second bank of a week begins with the coins of the first bank. These can be more than `maxTargetCoins`, and
    // the player keeps them all.
    earned = std::max(before, std::min(before + coins, type->maxTargetCoins));
    Save();
    for (const int32_t target : {type->minTargetCoins, type->maxTargetCoins}) {
        if (before < target && earned >= target) m_isActiveOfferShown = false;
    }
}

Task<bool> PiggyBankService::CanShowPopupAsync(bool isWidget) {
    if (!co_await EnsureLiveOpsEnabledAsync()) co_return false;
    const auto activation = m_lifecycle.EvaluateActivation();
    if (!UpdateActivation(activation)) co_return false;
    if (isWidget) co_return true;
    if (m_isActiveOfferShown) co_return false;
    const bool isNew = activation == OfferActivationResult::NewShow;
    if (HasLevelsToWin() && (isNew || m_popup.FirstShowReady() || m_popup.NewShowReady())) co_return true;
    co_return !isNew && IsPurchaseAvailable();
}

Task<> PiggyBankService::TryShowPiggyBankPopupAsync(std::string placement) {
    const bool isWidget = placement == "widget";
    const bool isFirst = Data<Saves::PiggyBankData>().lastTimeOfferShown.IsNever();
    if (!co_await CanShowPopupAsync(isWidget)) co_return;
    if (!HasActiveOfferShow()) {
        if (!isWidget && placement != "main" && placement != "win") {
            m_isOfferActive = false;
            co_return;
        }
        m_lifecycle.TryActivate();
    }
    if (!GetCurrentOfferTypeConfig() || !m_lifecycle.TryGetCurrentSchedulePeriod()) co_return;

    Saves::RegisterShow(Data<Saves::OfferShowIterationData>(), FullProductId(), PiggyBank);
    Save();
    co_await m_popup.ShowPopupAsync({.placement = std::move(placement),
                                     .showProgress = isWidget || m_previousCoinsProgress > 0,
                                     .showTutorial = isFirst,
                                     .art = GetArt()},
                                    m_timer.TimerSecondsLeft(), [this] { StartTimer(); });
    m_isActiveOfferShown = true;
}

std::string PiggyBankService::FullProductId() const { return Services::Purchases::GetFullProductId(m_rewards.Config().id); }

PiggyBankAnalyticsContext PiggyBankService::GetAnalyticsContext() const {
    const auto* type = GetCurrentOfferTypeConfig();
    return {.type = (type ? type->id : "") + "_" + Data<Saves::PiggyBankData>().contentId.value_or(""),
            .timerLeftSeconds = static_cast<int32_t>(m_timer.TimerSecondsLeft()),
            .isFull = GetCoinsProgress() >= 1,
            .isRoyal = IsCurrentOfferRoyal(),
            .isBuyable = IsPurchaseAvailable(),
            .contentId = FullProductId(),
            .iteration = Saves::GetShowTimes(Data<Saves::OfferShowIterationData>(), FullProductId(), PiggyBank)};
}

// Does not mark the bank as bought, because PiggyBankRewardProcessor has already done that. The next bank may have
// begun since then, and would be marked by mistake.
void PiggyBankService::FinishPurchased() {
    Forget();
    m_popup.TryClosePopupWithCompletion();
    m_lifecycle.Notifier().PurchaseCompleted.Fire();
}

bool PiggyBankService::IsAvailableOnRevive(int32_t reviveCoins) const {
    return OfferService::IsAvailableOnRevive(m_rewards.Config().revive, reviveCoins);
}

Task<std::optional<Shop::OfferPack>> PiggyBankService::GetPackAsync(std::string) {
    if (!HasActiveOfferShow() || !IsPurchaseAvailable()) co_return std::nullopt;
    Shop::PiggyBankPackPayload pack;
    pack.packId = m_rewards.Config().id;
    pack.specialPackRewards = GetCurrentOfferRewards();
    pack.notifier = &Notifier();
    pack.earnedCoins = EarnedCoins();
    pack.isRoyal = IsCurrentOfferRoyal();
    pack.packIconPrefab = IconTemplate();
    pack.isCoinBank = UseAlternativeIcon();
    co_return pack;
}

}

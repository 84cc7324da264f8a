#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Content/Levels/ILevelProvider.h"
#include "Game/Services/Content/Levels/LevelsInstaller.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Player/Revive/IReviveMovesOfferService.h"
#include "Game/Services/Player/Revive/IRevivePopupFooterBoxService.h"
#include "Game/Session/SessionInstaller.h"
#include "Modules/Logging/LogManager.h"

namespace Game::Gallery::inline StandIns {

struct LevelProviderStandIn : Services::Levels::ILevelProvider {
    Engine::Task<std::optional<Services::Levels::LevelToPlay>> LoadActualLevelDataAsync(int32_t) override {
        co_return Services::Levels::LevelToPlay();
    }
    std::span<const Services::Levels::LevelMapElement> BasicMapLevels() const override { return map; }
    Core::Levels::LevelDifficulty GetLevelDifficulty(int32_t) const override { return Core::Levels::LevelDifficulty::Hard2; }
    Core::Levels::LevelDifficulty LevelDifficulty() const override { return Core::Levels::LevelDifficulty::Hard2; }
    int32_t LevelID() const override { return 11; }
    std::vector<Services::Levels::LevelMapElement> map;
};

struct ReviveMovesOfferStandIn : Services::Revive::IReviveMovesOfferService {
    void ReInitializeOfferStatus() override {}
    bool IsOfferForRewardedAd() const override { return false; }
    Services::Revive::ReviveOfferType CurrentOfferType() const override { return {}; }
    bool CanShow(int32_t, const std::string&) override { return false; }
    int32_t CalculateMovesToOffer() const override { return 0; }
    void OnOfferShown() override {}
    void RequestPurchase(const std::string&, int32_t) override {}
    Services::Revive::PendingReviveMovesResult TryGetPendingReviveMoves() override { return {}; }
    void TryResetPendingReviveMoves() override {}
};

struct RevivePopupFooterBoxStandIn : Services::Revive::IRevivePopupFooterBoxService {
    Engine::Task<Services::Revive::ReviveFooterBoxContent> TryGetFooterBoxDataAsync(
        Services::Revive::ReviveFooterContext context, std::string placement) override {
        using namespace Services::Revive;
        const ReviveFooterBoxData data{.rewards = {{Services::Rewards::RewardType::Coins, 3000},
                                                   {Services::Rewards::RewardType::Joker, 2},
                                                   {Services::Rewards::RewardType::Hint, 3},
                                                   {Services::Rewards::RewardType::Undo, 5},
                                                   {Services::Rewards::RewardType::InfiniteLives, 86400}},
                                       .placement = std::move(placement),
                                       .localizedPrice = "$1.99",
                                       .isoPrice = "USD 1.99",
                                       .inAppInitialized = true,
                                       .notifier = &m_notifier};
        if (context.callingSource == ReviveBoxCallingSource::OutOfMovesPopup) {
            co_return {{ReviveMovesOfferFooterPayload{data, ReviveOfferType::InAppMoves, 15}}};
        }
        BirthdayOfferFooterPayload birthday{data, 1, 60};
        birthday.timeLeft = std::chrono::hours(22);
        co_return {{std::move(birthday)}};
    }
    void Activate(const Services::Revive::ReviveFooterBoxContent&) override {}

private:
    Services::Offers::GameplayOfferNotifier m_notifier;
};

inline void InstallLosingStandIns(Engine::Container& container) {
    container.Single<Velmora::Logging::LogManager>([](Engine::Container&) {
        return std::make_unique<Velmora::Logging::LogManager>(std::filesystem::temp_directory_path() / "quillbrook-gallery");
    });
    Services::Levels::InstallLevels(container, {}, {});
    Session::InstallSession(container);
    Register<LevelProviderStandIn, Services::Levels::ILevelProvider>(container);
    Register<ReviveMovesOfferStandIn, Services::Revive::IReviveMovesOfferService>(container);
    Register<RevivePopupFooterBoxStandIn, Services::Revive::IRevivePopupFooterBoxService>(container);
}

}

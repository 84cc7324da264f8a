#pragma once

#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Player/Revive/ReviveOfferType.h"

namespace Game::Services::Revive {

namespace ReviveOfferAnalyticKeys {
inline constexpr const char* ReviveOfferRewardedPlacementName = "moves_offer_rw";
inline constexpr const char* ReviveOfferRewardedReasonName = "moves_offer_rw";
inline constexpr const char* ReviveOfferCoinsReasonName = "moves_offer_coins";
inline constexpr const char* ReviveOfferInApReasonName = "moves_offer_iap";
inline constexpr const char* AddMovesAmountKey = "add_moves_amount";
inline constexpr const char* OfferCoinsAmountKey = "offer_coins_amount";
inline constexpr const char* UserSegmentKey = "user_segment";
inline constexpr const char* SegmentPayer = "payer";
inline constexpr const char* SegmentNonPayer = "non_payer";
inline constexpr const char* SegmentNonPayer14d = "non_payer_14d";
}

struct ReviveOfferAnalyticPayload {
    std::string placementName;
    ReviveOfferType offerType = ReviveOfferType::RewardedVideoMoves;
    int32_t cardsLeftCount = -1;
    int32_t movesAmount = 0;
    int32_t coinsOfferAmount = 0;
    std::string contentId;
    int32_t offerIteration = -1;
    std::string userSegment;
};

class ReviveOfferAnalytics : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    static std::string ResolveScreenName(ReviveOfferType type);

    void SendPopupShowEvent(const ReviveOfferAnalyticPayload& offer);
    void SendPopupClickEvent(const ReviveOfferAnalyticPayload& offer);

private:
    Analytics::GameplayScreenAnalytics& m_screens = Get();
};

class ReviveOfferAnalyticsContributor : public Analytics::IScreenAnalyticsContributor {
public:
    void Contribute(Velmora::Analytics::EventParams& event,
                    const Analytics::GameplayScreenAnalyticsEventContext& context) override;
};

}

#include "Game/LiveOps/DecoyOffer/DecoyOfferPopup.h"

#include <algorithm>

#include "Engine/Json/JsonWriter.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/OfferShows.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::LiveOps::DecoyOffer {

std::vector<GameRewardEntry> GroupRewards(std::span<const GameRewardEntry> rewards) {
    constexpr size_t MostRows = 5;
    std::vector<GameRewardEntry> rows;
    for (const GameRewardEntry& reward : rewards) {
        if (!rows.empty() && rows.back().type == reward.type) {
            rows.back().amount += reward.amount;
        } else if (rows.size() < MostRows) {
            rows.push_back(reward);
        } else {
            break;
        }
    }
    return rows;
}

// ---- View

void DecoyOfferColumnView::SetTag(const Configuration::DecoyOfferConfig_TagEntry& tag) {
    constexpr int32_t BestOffer = 2;
    m_tag->SetActive(true);
    if (tag.type == BestOffer) {
        m_tagText->SetTextByKey("DecoyOffer/Popup/Tag");
    } else {
        m_tagText->SetTextByKey("StarterOffer/Percent", {std::to_string(tag.discount)});
    }
}

void DecoyOfferPopupView::PreInitialize() {
    OfferPopupView::PreInitialize();
    BlockDuringShow(BuyPressed);
}

void DecoyOfferPopupView::RenderColumns(const std::vector<DecoyColumnDisplayModel>& columns, size_t tallestIndex,
                                        const Shop::SpecialPackViewContentBuilder& builder) {
    for (size_t i = 0; i < columns.size(); ++i) {
        const DecoyColumnDisplayModel& column = columns[i];
        auto& view = Add<DecoyOfferColumnView>(*m_columns, "LiveOps/DecoyOffer/Column");
        m_columnViews.push_back(&view);
        On(view.BuyPressed, [this, i] { BuyPressed.Fire(static_cast<int32_t>(i)); });

        // The columns are aligned at the bottom. The first reward goes into the bottom row, so that the first rewards
        // of all packs are side by side.
        auto rows = GroupRewards(column.rewards);
        std::ranges::reverse(rows);
        AddRewards<Shop::RewardTileView>(view.Rewards(), builder, rows, Shop::RewardType::None, "decoy_offer",
                                         "LiveOps/DecoyOffer/Reward");
        for (size_t row = 0; row < rows.size(); ++row) {
            Object& shown = *view.Rewards().Children()[row];
            shown.SetScale(column.scale);
            // The removal of ads has no amount.
            if (rows[row].type == Shop::RewardType::NoAds) shown.Find("Text")->SetActive(false);
        }

        if (i != tallestIndex) continue;
        view.MarkAsBest();
        if (column.tag) view.SetTag(*column.tag);
    }
}

void DecoyOfferPopupView::SetInteractable(bool isInteractable) {
    for (auto* column : m_columnViews) column->BuyButton().SetInteractable(isInteractable);
}

// ---- Presenter

void DecoyOfferPopupPresenter::Initialize() {
    const std::string& eventId = Payload().eventId;
    m_logger.Debug("{0} [Presenter] Initialize - payload eventId '{1}', placement '{2}'", LogTag, eventId,
                   Payload().placement);
    m_columns = BuildColumns();
    if (m_columns.empty()) {
        m_logger.Debug("{0} [Presenter] Initialize - no {1} '{2}', closing", LogTag,
                       m_rewards.GetEventEntry(eventId) ? "valid offer types for event" : "event entry for eventId",
                       eventId);
        // FeaturePopupController waits for this and then closes the window.
        return Payload().awaiter.SetValue();
    }

    Start(m_offer.Notifier(), Services::Analytics::ScreenAnalyticsKeys::DecoyOffer);
    const auto height = [](const DecoyColumnDisplayModel& column) { return GroupRewards(column.rewards).size(); };
    // If several columns are equally tall, the search from the end finds the last one.
    const auto tallest = std::ranges::max_element(m_columns.rbegin(), m_columns.rend(), {}, height);
    View().RenderColumns(m_columns, static_cast<size_t>(m_columns.rend() - tallest - 1),
                         Get<Shop::SpecialPackViewContentBuilder>());
    View().SetTime(std::chrono::duration_cast<Engine::Ticks>(std::chrono::duration<float>(Payload().timerSecondsLeft)));

    ShowPrices(m_purchases.IsStoreInitialized());
    On(m_offer.Notifier().StoreStatusChanged, [this](bool isReady) { ShowPrices(isReady); });
    // The store may report a purchase late. If it belongs to another event, the buttons stay enabled.
    On(m_purchases.PurchaseCompleted, [this](const std::string& id) {
        const bool isShown = std::ranges::find(m_columns, id, &DecoyColumnDisplayModel::productId) != m_columns.end();
        if (isShown) View().SetInteractable(false);
    });
    On(View().BuyPressed, [this](int32_t column) { return Buy(column); });
}

std::vector<DecoyColumnDisplayModel> DecoyOfferPopupPresenter::BuildColumns() const {
    constexpr std::array ColumnScales{0.8f, 0.9f, 1.0f};
    std::vector<DecoyColumnDisplayModel> columns;
    const auto* event = m_rewards.GetEventEntry(Payload().eventId);
    if (!event) return columns;
    size_t position = 0;
    for (const auto& type : event->offerTypes) {
        if (!type.IsValid()) continue;
        if (position == ColumnScales.size()) break;
        const float scale = ColumnScales[position++];
        const auto* content = m_rewards.SelectBestContent(type);
        if (!content) continue;
        const auto tag = std::ranges::find_if(content->tag, &Configuration::DecoyOfferConfig_TagEntry::IsValid);
        columns.push_back({.rewards = m_rewards.GetRewards(*content),
                           .productId = type.id,
                           .scale = scale,
                           .tag = tag == content->tag.end() ? nullptr : &*tag});
    }
    return columns;
}

void DecoyOfferPopupPresenter::ShowPrices(bool isStoreReady) {
    for (size_t i = 0; i < m_columns.size(); ++i) {
        const std::string& id = m_columns[i].productId;
        if (isStoreReady) {
            View().SetColumnPrice(i, {m_purchases.GetLocalizedPrice(id), m_purchases.GetIsoPrice(id)});
        } else {
            View().SetColumnPriceLoader(i);
        }
    }
}

Task<> DecoyOfferPopupPresenter::Buy(int32_t column) {
    constexpr std::array ColumnClickActions{"decoySmall", "decoyMedium", "decoyBig"};
    const auto place = static_cast<size_t>(column);
    m_logger.Debug("{0} [Presenter] BuyColumnClicked - index {1}, productId '{2}', eventId '{3}'", LogTag, column,
                   m_columns.at(place).productId, Payload().eventId);
    TrackAction(ColumnClickActions.at(place));
    return m_purchases.PurchaseProduct(m_columns.at(place).productId, Payload().placement);
}

void DecoyOfferPopupPresenter::TrackShown() {
    auto& userData = Get<Saves::UserDataService>();
    m_offerIteration = Saves::RegisterShow(userData.Data<Saves::OfferShowIterationData>(), GetContentId(), m_screenName);
    userData.SavePlayerData();
    m_analytics.SendPopupShowEvent({.placement = Payload().placement,
                                    .screenName = m_screenName,
                                    .contentId = GetContentId(),
                                    .offerIteration = m_offerIteration});
}

void DecoyOfferPopupPresenter::TrackAction(const std::string& action, const std::string& paymentProcessor) {
    m_analytics.SendPopupActionEvent({.placement = Payload().placement,
                                      .screenName = m_screenName,
                                      .action = action,
                                      .contentId = GetContentId(),
                                      .offerIteration = m_offerIteration,
                                      .paymentProcessor = paymentProcessor});
}

std::string DecoyOfferPopupPresenter::GetContentId() const {
    Engine::JsonWriter products;
    products.StartArray();
    for (const auto& column : m_columns) products.Text(Services::Purchases::GetFullProductId(column.productId));
    products.EndArray();
    return products.Take();
}

}

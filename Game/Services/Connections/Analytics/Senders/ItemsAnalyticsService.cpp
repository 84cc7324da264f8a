#include "Game/Services/Connections/Analytics/Senders/ItemsAnalyticsService.h"

namespace Game::Services::Analytics::inline Senders {

using namespace AnalyticsParams;

void ItemsAnalyticsService::TrackItemCollected(const ItemsCollected& items) {
    const int32_t levelOrder = Properties().GetLevelOrder() - (items.forPreviousLevel ? 1 : 0);
    Send(EventParams(AnalyticsEvents::ItemCollected, {{ItemName, items.itemName},
                                                      {Source, items.source},
                                                      {ContentId, items.contentId},
                                                      {ItemAmount, items.itemsLeft},
                                                      {ItemDiff, items.itemsCollected},
                                                      {LevelOrder, levelOrder},
                                                      {LevelId, items.levelId}}));
}

void ItemsAnalyticsService::TrackItemUsed(const ItemsUsed& items) {
    Send(EventParams(AnalyticsEvents::ItemUsed, {{ItemName, items.itemName},
                                                 {ItemAmount, items.itemsLeft},
                                                 {ItemDiff, items.itemsUsed},
                                                 {Reason, items.reason},
                                                 {Placement, items.placement},
                                                 {LevelOrder, Properties().GetLevelOrder()},
                                                 {LevelId, items.levelId}}));
}

}

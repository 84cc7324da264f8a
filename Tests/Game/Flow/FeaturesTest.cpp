#include <gtest/gtest.h>

#include <set>

#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Game/Services/Interface/LiveOps/ILiveOps.h"
#include "Game/Services/Interface/Widgets/FeatureContracts.h"
#include "Game/Session/MainFlow.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Ids = std::set<std::string>;

template <class Entry>
Ids Configured(const std::vector<Entry>& entries, std::string Entry::* id) {
    Ids ids;
    for (const Entry& entry : entries) ids.insert(entry.*id);
    return ids;
}

template <class Contract>
Ids Registered(Phone& phone, std::string_view (*id)(const Contract&)) {
    Ids ids;
    for (const Contract* part : phone.Services().All<Contract>()) ids.emplace(id(*part));
    return ids;
}

void ExpectAll(const Ids& registered, const Ids& configured, const char* section) {
    EXPECT_FALSE(registered.empty()) << section;
    for (const std::string& id : registered) EXPECT_TRUE(configured.contains(id)) << id << " is missing in " << section;
}

// The game shows only features whose id is in the configuration. A misspelled id would hide a feature without any
// error.
TEST(FeaturesTest, EachFeatureIsInTheConfiguration) {
    using namespace Services;
    Phone phone;
    phone.Start();
    const auto shipped = Configuration::ReadShippedConfiguration();
    ExpectAll(Registered<Services::LiveOps::ILiveOps>(phone, [](const auto& feature) { return feature.Id(); }),
              Configured(shipped.liveOpsConfig.liveOpsEntries, &Configuration::LiveOpsConfigEntry::id), "liveOpsConfig");
    ExpectAll(Registered<Widgets::IFeatureWidgetTapAction>(phone, [](const auto& button) { return button.FeatureId(); }),
              Configured(shipped.mainWidgetsConfig.widgets, &Configuration::WidgetEntry::id), "mainWidgetsConfig");
    EXPECT_EQ(Registered<Session::IFeatureMainFlowPopup>(phone, [](const auto& popup) { return popup.Id(); }),
              Configured(shipped.liveOpsPopupsConfig.popupItems, &Configuration::PopupItem::featureId));
}

}
}

#include "Game/Services/Connections/Analytics/AnalyticsPropertiesProvider.h"

#include "Game/Services/Connections/Analytics/Vocabulary.h"
#include "Game/Services/Content/Localization/IChangeLocaleService.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Modules/Utils/TimeText.h"

namespace Game::Services::Analytics {

using Localization::ILocaleCodesProvider;
using Saves::UserDataService;

int32_t AnalyticsPropertiesProvider::GetLevelOrder() const { return Get<UserDataService>().LevelNumber(); }

std::string AnalyticsPropertiesProvider::GetLevelType() const {
    return Saves::IsCurrentLevelTutorial(Get<UserDataService>().Data()) ? "tutorial" : "standard";
}

std::string AnalyticsPropertiesProvider::GetLocaleCode() const {
    const auto* locales = Services().Try<ILocaleCodesProvider>();
    return locales ? locales->SelectedLocaleCode() : std::string();
}

std::string AnalyticsPropertiesProvider::GetAvailableCodesForChange() const {
    std::string text;
    if (const auto* locales = Services().Try<ILocaleCodesProvider>()) {
        for (const std::string& code : locales->GetAvailableCodesForChange()) {
            text += (text.empty() ? "\"" : ", \"") + code + "\"";
        }
    }
    return "{[" + text + "]}";
}

std::string AnalyticsPropertiesProvider::GetUiVersion() const {
    return Get<Configuration::IUiVariantConfig>().UseNewUI() ? "2.0" : "1.0";
}

void AnalyticsPropertiesProvider::AddEconomySnapshot(EventParams& event) const {
    const auto& user = Get<UserDataService>().Data();
    event.Add(AnalyticsParams::CoinsAmount, user.userProgress.coinsCount)
        .Add(AnalyticsParams::HintAmount, user.userProgress.boosterHintCount)
        .Add(AnalyticsParams::AdsRemoved, user.shopData.adsRemoved);
}

std::string BuildLiveOpsCalendarRunId(const std::string& liveOpsId, std::optional<Engine::LocalTime> start) {
    if (liveOpsId.empty() || !start) return liveOpsId;
    return liveOpsId + Velmora::Utils::WriteTime(*start, "_%Y%m%d");
}

}

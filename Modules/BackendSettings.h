#pragma once

#include "Modules/AdditionalPayment/AppChargeApiService.h"
#include "Modules/Analytics/InHouse/InHouseRecords.h"
#include "Modules/CloudStorage/CloudStorage.h"
#include "Modules/Login/SocialAuthAdapter.h"
#include "Modules/NetworkQuality/NetworkQualityService.h"
#include "Modules/Segmentation/RemoteSegmentationService.h"
#include "Modules/ServerTime/ServerTimeService.h"

namespace Velmora {

// Routes, timeouts and thresholds of the services that talk to the backend. They are read from the same file as the
// backend's address.
struct BackendSettings {
    Login::LoginCoreSettings login;
    Login::SocialAdapterSettings google{"api/secure/login/google", "api/user/unlink/google", {}};
    Login::SocialAdapterSettings facebook{"api/secure/login/facebook", "api/user/unlink/facebook", {"public_profile"}};
    Login::SocialAdapterSettings apple{"api/secure/login/apple", "api/user/unlink/apple", {}};
    CloudStorage::CloudStorageSettings cloudStorage;
    NetworkQuality::NetworkHealthSettings networkQuality;
    ServerTime::ServerTimeRequestSettings utcServerTime{"api/server-time"};
    ServerTime::ServerTimeRequestSettings localServerTime{"api/server-time/local"};
    Segmentation::RemoteSegmentationSettings segmentation;
    Analytics::InHouse::InHouseAnalyticsSettings inHouseAnalytics;
    AdditionalPayment::AppChargeMediationSettings appCharge{.apiRoute = "api"};
    RECORD(BackendSettings);
};

}

#include "Modules/BackendSettings.h"

namespace Velmora {

RECORD_MEMBERS(BackendSettings, "Velmora.BackendSettings", login, google, facebook, apple, cloudStorage, networkQuality,
               utcServerTime, localServerTime, segmentation, inHouseAnalytics, appCharge)

}

#include "Game/Services/Purchases/TransactionsData.h"

namespace Game::Services::Purchases {

RECORD_MEMBERS(IAPValidatorData, "Game.Runtime.Services.IAP.Common.Current.IAPValidatorData", externalPurchaseIds)
RECORD_MEMBERS(IAPTransactionsData, "Game.Runtime.Services.IAP.Common.Current.IAPTransactionsData", inappsValidatorData)

}

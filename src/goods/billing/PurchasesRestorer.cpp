#include "goods/billing/PurchasesRestorer.h"

#include "engine/base/Describe.h"
#include "goods/billing/BillingManager.h"

namespace game {

DESCRIBE(PurchasesRestorer) {
    d.base<Scriptlet>();
    d.call("RestorePurchases", &PurchasesRestorer::restorePurchases);
}

void PurchasesRestorer::restorePurchases() {
    auto* provider = BillingManager::activeBillingProvider();
    if (provider && provider->isInitialized()) provider->restoreTransactions();
}

}

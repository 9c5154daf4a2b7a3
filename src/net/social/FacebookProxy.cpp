/*
 * Brings the kit from stopped to started and active, and raises fbInitialized when that is done.
 * init() gives up quietly while consent is due, and onPause() calls it again on each return to the
 * game until the kit runs.
 */
#include "net/social/FacebookProxy.h"

#include "core/ports/IPlayerConsent.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Describe.h"
#include "engine/device/sdk/Sdk.h"

namespace game {

DESCRIBE(FacebookProxy) { d.base<Scriptlet>().implements<IStartService>(); }

bool FacebookProxy::isInitialized() const { return Sdk::social().isStarted(); }

void FacebookProxy::init() {
    if (isInitialized()) return fbInitialized.raise();
    if (auto consent = D::i<IPlayerConsent>(); consent && consent->isDue()) return;
    if (!std::exchange(isIniting_, true)) Sdk::social().start({this, &FacebookProxy::onInitialized});
}

void FacebookProxy::onInitialized() {
    // Cleared before the listeners run, so that an init() from one of them isn't held up by a
    // start that is over.
    isIniting_ = false;
    guarded([] { Sdk::social().activate(); });
    fbInitialized.raise();
}

void FacebookProxy::onPause(bool isPaused) {
    if (isPaused) return;
    isInitialized() ? Sdk::social().activate() : init();
}

}

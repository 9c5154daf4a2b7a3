/*
 * Registers the social service in one start step and resumes the session in another, which runs as
 * a steplet until consent is settled. The second finds the first's work only through the registry,
 * so it copes with there being no service.
 */
#include "net/social/SocialClients.h"

#include "core/log/DebugModel.h"
#include "core/ports/IPlayerConsent.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "engine/base/Describe.h"
#include "engine/device/sdk/Sdk.h"
#include "net/social/FacebookClientManager.h"
#include "net/social/FakeSocialClientManager.h"
#include "net/social/SocialClientSwitcher.h"

namespace game {

DESCRIBE(SocialClients) { d.implements<IStartService>().creates<IStartService>(); }
DESCRIBE(SocialSession) { d.implements<IStartService>().creates<IStartService>(); }

void SocialClients::make() {
    auto& kit = Sdk::social();
    // The exact type is compared: a plain SocialSdk counts as no kit, a derived one passes. With
    // debug tools it goes on even without a kit.
    if (typeid(kit) == typeid(SocialSdk) && !DebugModel::allowDebugTools) return;
    auto factory = std::make_shared<SocialClientFactory>(std::make_shared<FacebookClientManager>(true));
    if (DebugModel::allowDebugTools)
        factory->addClient(FakeSocialClientManager::tag, std::make_shared<FakeSocialClientManager>());
    ComponentProvider::registerComponent<SocialClientFactory>(factory);
    ComponentProvider::registerComponent<SocialClientSwitcher>(
        std::make_shared<SocialClientSwitcher>(factory->getClient("")));
}

// Before the player's consent nobody hears who plays.
static Steplet logInAgain() {
    // Looked up anew at each step; without a consent component nothing is waited for.
    auto isDue = [] {
        auto consent = D::i<IPlayerConsent>();
        return consent && consent->isDue();
    };
    while (isDue()) co_yield nullptr;
    if (auto social = D::i<ISocialNetworkService>()) social->init();
}

void SocialSession::make() { StepletRunner::immortalInstance()->runSteplet(logInAgain()); }

}

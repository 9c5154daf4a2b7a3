#include "net/social/SocialClients.h"

#include "core/log/DebugModel.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Describe.h"
#include "net/social/FacebookClientManager.h"
#include "net/social/FakeSocialClientManager.h"
#include "net/social/SocialClientSwitcher.h"

namespace game {

DESCRIBE(SocialClients) { d.implements<IStartService>().creates<IStartService>(); }
DESCRIBE(SocialSession) { d.implements<IStartService>().creates<IStartService>(); }

void SocialClients::make() {
    auto factory = std::make_shared<SocialClientFactory>(std::make_shared<FacebookClientManager>(true));
    if (DebugModel::allowDebugTools)
        factory->addClient(FakeSocialClientManager::tag, std::make_shared<FakeSocialClientManager>());
    ComponentProvider::registerComponent<SocialClientFactory>(factory);
    ComponentProvider::registerComponent<SocialClientSwitcher>(
        std::make_shared<SocialClientSwitcher>(factory->getClient("")));
}

void SocialSession::make() { D::i<ISocialNetworkService>()->init(); }

}

// The clients of the social networks, by the networks' tags.
#pragma once

#include "core/ports/ISocialNetworkService.h"

namespace game {

class SocialClientFactory {
public:
    using Client = std::shared_ptr<ISocialNetworkService>;

    explicit SocialClientFactory(Client defaultClient, std::map<std::string, Client> clients = {})
        : defaultClient_(std::move(defaultClient)), knownClients_(std::move(clients)) {}

    void addClient(const std::string& tag, Client client) { knownClients_[tag] = std::move(client); }
    // The default one for a tag that nobody has.
    Client getClient(const std::string& tag) const {
        auto known = knownClients_.find(tag);
        return known == knownClients_.end() ? defaultClient_ : known->second;
    }

private:
    const Client defaultClient_;
    std::map<std::string, Client> knownClients_;
};

}

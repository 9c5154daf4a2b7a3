// The kinds of letters that the game server knows.
#pragma once

#include "core/json/JSONNode.h"
#include "engine/scene/Scriptlet.h"
#include "social/letters/Request.h"

namespace game {

class RequestStorage : public Scriptlet {
public:
    void loadRequests(const JSONNode& list); // in place of those before; throws when it is none
    const Request* find(const std::string& type) const;
    const Request& getByType(const std::string& type) const; // throws for an unknown one
    std::string getTypeById(int id) const;                   // empty: unknown

    static void describe(Describe<RequestStorage>&);

private:
    std::vector<Request> requests_;
};

}

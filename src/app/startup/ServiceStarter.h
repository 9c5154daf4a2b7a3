// Makes the services of Services.asset.yaml and takes them through the start. What one of them throws is logged, and costs
// that one only.
#pragma once

#include "core/ports/IStartService.h"
#include "core/registry/Service.h"
#include "engine/base/Steplet.h"
#include "engine/scene/SceneNode.h"

namespace game {

class ServiceStarter {
public:
    // Those made after onDataLoaded() are told at once.
    void make(const std::vector<std::string>& names);
    void onDataLoaded();
    Steplet waitForLobby();
    static void renew(const std::vector<std::string>& names); // those that are blueprints

private:
    struct Entry {
        std::string name;
        Service<IStartService> service;
    };
    static Service<IStartService> makeOne(const std::string& name);

    static inline std::map<std::string, Ref<SceneNode>> nodes_;
    std::vector<Entry> services_;
    bool isDataLoaded_ = false;
};

}

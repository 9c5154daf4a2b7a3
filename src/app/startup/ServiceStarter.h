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
    // Tells all of them; of Services::ofPlayer each is made anew.
    void onNewProgress();

private:
    struct Entry {
        std::string name;
        Service<IStartService> service;
    };
    Service<IStartService> makeOne(const std::string& name);
    void renew(const std::string& blueprint);

    std::map<std::string, Ref<SceneNode>> nodes_;
    std::vector<Entry> services_;
    bool isDataLoaded_ = false;
};

}

// On the way to an event's map, and to its levels, the picture of that event is seen.
#pragma once

#include "app/scenes/SceneLoaderFactory.h"

namespace game {

class EventSceneLoaderFactory : public SceneLoaderFactory {
public:
    void createSceneLoader(const std::string& sceneName, Action<Ref<SceneLoader>> callback) override;
    static void describe(Describe<EventSceneLoaderFactory>&);

private:
    void setBackground(const Ref<SceneLoader>& loader);
};

}

// Registers the playlists of its scene, and takes them off again with it.
#pragma once

#include "ui/sound/AudioManager.h"

namespace game {

class SceneMusicContainer : public Scriptlet {
public:
    std::vector<PlayList> playlists;

    void onStart() override;
    void onDestroy() override;
    static void describe(Describe<SceneMusicContainer>&);

private:
    std::vector<std::shared_ptr<PlayList>> registered_;
};

}

// The loading screen of this game. It leads into the lobby, or into the level that was asked for; the first loading screen of
// a change of scene is the picture that stands already, which melts away.
#pragma once

#include "app/scenes/SceneLoaderManager.h"
#include "app/startup/SimpleLoaderView.h"

namespace game {

class RuxaSimpleLoaderView : public SimpleLoaderView, public virtual ISceneLoaderProvider {
public:
    Ref<SceneLoaderFactory> sceneLoaderFactory; // of the picture that stands already

    static inline std::string levelToPlay; // "4", or "buoys/4" of a live event; empty: the lobby
    static inline std::string home;        // a scene in place of the lobby; empty: there is none
    static void prepareNextScene();        // begins to read it

    Ref<SceneLoaderFactory> getSceneLoaderFactory(const std::string&) override { return sceneLoaderFactory; }
    static void describe(Describe<RuxaSimpleLoaderView>&);

protected:
    void goToNextScene() override;

private:
    Steplet leave();
    static bool isDownloadNeeded();
    bool enterLevel() const;
};

}

#pragma once

#include "app/scenes/SceneLoaderManager.h"
#include "core/acts/Act.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/scene/Scenes.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"

namespace game {

inline DateTime at(const char* time) { return *parseDateTime(time, "yyyy-MM-dd HH:mm"); }

// The game as it ships, on the island, at that time. The next one on the same folder is a restart.
class EventPlay {
public:
    EventPlay(const std::filesystem::path& folder, const char* time, int wonLevels = 24)
        : engine(options(folder)) {
        Act::of({"won", std::to_string(wonLevels)})->begin();
        DateTimeProvider::reset(); // the same correction as before wouldn't be stored again
        DateTimeProvider::setNow(at(time));
        Scenes::load("Preloader");
        for (int i = 0; i < 60 && !D::i<SinglePlayerEventManager>(); ++i) engine.seconds(0.5);
        engine.seconds(3); // somebody begins to talk
        breakOffTalk();
        SceneLoaderManager::instance()->sceneLoaded.raise(); // the next visit
        engine.seconds(0.5);
    }
    template<class T> static Ref<T> event(const char* name) {
        return D::i<SinglePlayerEventManager>()->getEventByName(name).as<T>();
    }

    TestGame engine;

private:
    static Options options(const std::filesystem::path& folder) {
        Options options = TestGame::withContent();
        options.data = folder;
        return options;
    }
};

}

// A player on the island, with the game in the lobby: does by touches what its tasks and choices ask for.
#pragma once

#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/IsoStaticObject.h"
#include "quests/StoryTasks.h"
#include "tests/support/TestEngine.h"

namespace game {

class IslandPlayer {
public:
    explicit IslandPlayer(TestEngine& engine) : engine_(engine) {}

    static bool isThere();
    static Ref<StoryTasks> tasks();
    static Ref<IsoFieldController> field();
    static Ref<IsoStaticObject> thing(const std::string& name);

    // Whatever the story asks for until the next task can be paid. False when it doesn't come in that time.
    bool finishTask(int seconds = 200);
    std::string state() const;                 // what goes on, for the message of a test
    bool openChoice(const std::string& thing); // among its looks
    void acceptLook(int option);               // while a choice is open; it may cost gold
    static void endTalk();                     // a step of it, with the first answers

private:
    void holdThing(const std::string& name);

    TestEngine& engine_;
};

}

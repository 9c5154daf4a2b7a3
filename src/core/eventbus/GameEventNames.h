// Names of game events that nobody raises yet, and the keys of their arguments. Who raises one makes it a struct in the
// Events.h of its folder; see GameEvents.h.
#pragma once

namespace game {

// Holds string constants for raising and reading game events by name: a struct groups related
// events, a nested struct has the event's `name`, and its Args has the keys for setArg() and
// getArg(). They carry no state and register nothing, so getEventByName() knows a name only once
// it was subscribed to or registered. The GameEvent concept asks for `eventName`, which these
// structs lack, so they go with the string forms of notify() and subscribe(), not with the typed
// ones.
struct StartScenarioEvents {
    struct ClickOnPlayBtn {
        // Observers are found by the exact text, capitals included: one that subscribed to
        // "StartScenario" or "startScenario.clickOnPlayBtn" isn't told of this event.
        static constexpr const char* name = "StartScenario.clickOnPlayBtn";
        struct Args {
            // Each name needs its own asterisk, because in a C++ declaration it belongs to the
            // name and not to the type; without it the second would be a single char.
            static constexpr const char *lvlTitle = "lvlTitle", *lvlId = "lvlId";
        };
    };
    struct ClickOnCloseBtn {
        static constexpr const char* name = "StartScenario.clickOnCloseBtn";
        struct Args {
            static constexpr const char* lvlTitle = "lvlTitle";
        };
    };
    struct LevelCancel {
        static constexpr const char* name = "StartScenario.levelCancel";
        struct Args {
            // The key's text is "levelCancel", not "itemId". getArg("itemId") would find nothing
            // and return an empty value without an error, so use the constant.
            static constexpr const char* itemId = "levelCancel";
        };
    };
};

struct WinScenarioEvents {
    struct ClickOnMapBtn {
        static constexpr const char* name = "WinScenario.clickOnMapBtn";
        struct Args {
            // lvlTitle has the same text here as in StartScenarioEvents, so one reader of the key
            // can serve both; a change in one place leaves the other behind.
            static constexpr const char *lvlTitle = "lvlTitle", *currentScore = "currentScore",
                                        *currentStarCount = "currentStarCount";
        };
    };
};

struct SettingsEvents {
    struct Music {
        static constexpr const char* name = "Settings.Music";
        struct Args {
            // The key "Music" is just the last part of the event name "Settings.Music". The two
            // aren't interchangeable: one is looked up in the args, the other among the observers.
            static constexpr const char* music = "Music";
        };
    };
    struct Sound {
        static constexpr const char* name = "Settings.Sound";
        struct Args {
            static constexpr const char* sound = "Sound";
        };
    };
};

struct Events {
    struct Attribution {
        static constexpr const char* name = "Adjust.Attribution";
        struct Args {
            static constexpr const char *trackerToken = "tracker_token", *trackerName = "tracker_name",
                                        *network = "network", *campaign = "campaign", *adgroup = "adgroup",
                                        *creative = "creative", *adid = "adid";
        };
    };
};

// Keys and values of events that go to the analytics.
struct CommonEventsAndConstants {
    struct EventTypes {
        static constexpr const char *eventType = "Type", *businessEvent = "BusinessEvent",
                                    *designEvent = "DesignEvent", *progressionEvent = "ProgressionEvent",
                                    *delayedEvent = "DelayedEvent", *tooltipEvent = "TooltipEvent",
                                    *sceneInitializedEvent = "SceneInitializedEvent",
                                    *advertisementIdentifierEvent = "AdId";
    };
    struct Categories {
        static constexpr const char *category = "Category", *settings = "Settings", *social = "Social",
                                    *scene = "Scene", *conversation = "Conversation",
                                    *questTracking = "questTracking";
    };
    struct Args {
        // Member and text differ in places by more than the first letter: trackPriceless is
        // "trackPriceLess", parentQuestName is "parentQuest" and advertisementId is "adid", the
        // text that Events::Attribution::Args::adid has too.
        static constexpr const char *subCategory = "SubCategory", *result = "Result",
                                    *delayedId = "delayedId", *itemType = "itemType", *modName = "modName",
                                    *trackPriceless = "trackPriceLess", *trackEmpty = "trackEmpty",
                                    *parentQuestName = "parentQuest", *conversationName = "ConversationName",
                                    *variableName = "VariableName", *actorName = "ActorName",
                                    *conversantName = "ConversantName", *benchParrots = "BenchParrots",
                                    *bundleType = "BundleType", *questCost = "questCost", *arg1 = "arg1",
                                    *arg2 = "arg2", *arg3 = "arg3", *arg4 = "arg4", *arg5 = "arg5",
                                    *advertisementId = "adid";
    };
    struct ArgValues {
        // Compare these as std::string: == between two const char* compares addresses, so equal
        // text at another address would count as different.
        static constexpr const char *nope = "NOPE", *turnOn = "TurnOn", *turnOff = "TurnOff", *open = "Open",
                                    *success = "Success", *fail = "Fail", *login = "Login",
                                    *logout = "Logout", *continuity = "continuity",
                                    *drumFortune = "drumFortune", *drumLost = "drumLost",
                                    *booster = "booster", *drumSpin = "drumSpin", *drumPrize = "drumPrize",
                                    *videoAdReward = "videoAdReward", *freeResource = "freeResource",
                                    *unlockEpisode = "unlockEpisode", *paid = "paid",
                                    *friendsHelp = "friendsHelp", *stars = "stars", *unlock = "unlock",
                                    *socialLoginReward = "socialLoginReward", *sale = "Sale",
                                    *click = "Click", *show = "Show", *hide = "Hide",
                                    *userAction = "UserAction", *enter = "Enter",
                                    *buttonsShow = "ButtonsShow", *start = "Start", *loader = "Loader",
                                    *lobby = "Lobby", *textInputShow = "TextInputShow";
    };
    struct TooltipArgs {
        static constexpr const char* button = "Button";
    };
    struct IsoActionArgs {
        static constexpr const char *questActionsCompleted = "QuestActionsCompleted",
                                    *questActionType = "QuestActionType",
                                    *startedByCharacter = "StartedByCharacter",
                                    *startedByUser = "StartedByUser", *setTile = "SetTile",
                                    *buildObject = "BuildObject";
    };
};

}

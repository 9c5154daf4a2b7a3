// The names of the game events that several subsystems share, and the keys of their arguments.
#pragma once

namespace game {

struct StartScenarioEvents {
    struct StartLvl {
        static constexpr const char* name = "StartScenario.startLvl";
        struct Args {
            static constexpr const char *lvlTitle = "lvlTitle", *episodeTitle = "episodeTitle",
                                        *difficulty = "difficulty", *karma = "karma",
                                        *isMainSeason = "isMainSeason", *lvlComplexityId = "lvlComplexityId";
        };
    };
    struct ClickOnPlayBtn {
        static constexpr const char* name = "StartScenario.clickOnPlayBtn";
        struct Args {
            static constexpr const char *lvlTitle = "lvlTitle", *lvlId = "lvlId";
        };
    };
    struct ClickOnCloseBtn {
        static constexpr const char* name = "StartScenario.clickOnCloseBtn";
        struct Args {
            static constexpr const char* lvlTitle = "lvlTitle";
        };
    };
    struct UserStep {
        static constexpr const char* name = "StartScenario.userStep";
        struct Args {
            static constexpr const char* userStep = "userStep";
        };
    };
    struct StartMods {
        static constexpr const char* name = "StartScenario.startMods";
        struct Args {
            static constexpr const char* itemId = "startedGame";
        };
    };
    struct LevelCancel {
        static constexpr const char* name = "StartScenario.levelCancel";
        struct Args {
            static constexpr const char* itemId = "levelCancel";
        };
    };
};

struct WinScenarioEvents {
    struct Win {
        static constexpr const char* name = "WinScenario.win";
        struct Args {
            static constexpr const char *lvlTitle = "lvlTitle", *episodeName = "episodeName",
                                        *currentScore = "currentScore",
                                        *currentStarCount = "currentStarCount",
                                        *isMainSeason = "isMainSeason",
                                        *isFirstLevelComplete = "isFirstLevelComplete", *moves = "moves",
                                        *difficulty = "difficulty", *startKarma = "startKarma",
                                        *questStars = "questStars";
        };
    };
    struct ClickOnMapBtn {
        static constexpr const char* name = "WinScenario.clickOnMapBtn";
        struct Args {
            static constexpr const char *lvlTitle = "lvlTitle", *currentScore = "currentScore",
                                        *currentStarCount = "currentStarCount";
        };
    };
    struct ClickOnNextLvlBtn {
        static constexpr const char* name = "WinScenario.clickOnNextLvlBtn";
        struct Args {
            static constexpr const char *lvlTitle = "lvlTitle", *currentScore = "currentScore",
                                        *currentStarCount = "currentStarCount";
        };
    };
    struct WinRewards {
        static constexpr const char* name = "WinScenario.WinRewards";
        struct Args {
            static constexpr const char* itemId = "winReward";
        };
    };
};

struct LoseScenarioEvents {
    struct Args {
        static constexpr const char* reason = "reason";
    };
    struct Lose {
        static constexpr const char* name = "LoseScenario.lose";
        struct Args {
            static constexpr const char *lvlTitle = "lvlTitle", *episodeName = "episodeName",
                                        *currentScore = "currentScore", *progress = "progress",
                                        *difficulty = "difficulty", *startKarma = "startKarma",
                                        *questStars = "questStars", *isMainSeason = "isMainSeason";
        };
    };
    struct PrematureExit {
        static constexpr const char* name = "LoseScenario.prematureExit";
        struct Args {
            static constexpr const char *lvlTitle = "lvlTitle", *currentScore = "currentScore",
                                        *progress = "progress", *difficulty = "difficulty",
                                        *startKarma = "startKarma", *questStars = "questStars";
        };
    };
    struct ClickOnCloseBtnOnPreLosePopup {
        static constexpr const char* name = "LoseScenario.clickOnCloseBtnOnPreLosePopup";
        struct Args {
            static constexpr const char *lvlTitle = "lvlTitle", *currentScore = "currentScore";
        };
    };
    struct ClickOnReplayBtnOnLosePopup {
        static constexpr const char* name = "LoseScenario.clickOnReplayBtn";
        struct Args {
            static constexpr const char *lvlTitle = "lvlTitle", *currentScore = "currentScore";
        };
    };
    struct ClickOnExitBtnOnLosePopup {
        static constexpr const char* name = "LoseScenario.clickOnExitBtn";
        struct Args {
            static constexpr const char *lvlTitle = "lvlTitle", *currentScore = "currentScore";
        };
    };
};

struct BoostEvents {
    struct BoostClick {
        static constexpr const char* name = "BoostSwitcher.boostClick";
        struct Args {
            static constexpr const char *boostName = "boostName", *lvlTitle = "lvlTitle",
                                        *isPreInGameBoost = "isPreInGameBoost",
                                        *isAutoActivatedBoost = "isAutoActivatedBoost";
        };
    };
    struct BoostUsing {
        static constexpr const char* name = "BoostSwitcher.boostUsing";
        struct Args {
            static constexpr const char *boostName = "boostName", *lvlTitle = "lvlTitle",
                                        *isPreInGameBoost = "isPreInGameBoost",
                                        *isAutoActivatedBoost = "isAutoActivatedBoost";
        };
    };
};

struct InGameEvents {
    struct ShowInGameBlob {
        static constexpr const char* name = "InGameBlob.show";
        struct Args {
            static constexpr const char *lvlTitle = "lvlTitle", *blobName = "blobName",
                                        *blobType = "blobType", *blobControllerType = "controllerType",
                                        *blobControllerName = "controllerName";
        };
    };
    struct HideInGameBlob {
        static constexpr const char* name = "InGameBlob.hide";
        struct Args {
            static constexpr const char *lvlTitle = "lvlTitle", *blobName = "blobName",
                                        *blobType = "blobType", *blobControllerType = "controllerType",
                                        *blobControllerName = "controllerName";
        };
    };
};

struct SettingsEvents {
    struct Panel {
        static constexpr const char* name = "Settings.Panel";
        struct Args {
            static constexpr const char* panel = "Panel";
        };
    };
    struct Music {
        static constexpr const char* name = "Settings.Music";
        struct Args {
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
                                    *resourceEvent = "ResourceEvent", *delayedEvent = "DelayedEvent",
                                    *tooltipEvent = "TooltipEvent", *questStateEvent = "QuestStateEvent",
                                    *isoActionEvent = "IsoActionEvent",
                                    *sceneInitializedEvent = "SceneInitializedEvent",
                                    *advertisementIdentifierEvent = "AdId";
    };
    struct Categories {
        static constexpr const char *category = "Category", *settings = "Settings", *social = "Social",
                                    *scene = "Scene", *conversation = "Conversation",
                                    *questTracking = "questTracking";
    };
    struct Args {
        static constexpr const char *subCategory = "SubCategory", *result = "Result",
                                    *delayedId = "delayedId", *flowType = "flowType",
                                    *resourceCurrency = "resourceCurrency", *amount = "amount",
                                    *itemType = "itemType", *itemId = "itemId", *modName = "modName",
                                    *trackPriceless = "trackPriceLess", *trackEmpty = "trackEmpty",
                                    *questName = "questName", *questState = "questState",
                                    *prevQuestState = "prevQuestState", *parentQuestName = "parentQuest",
                                    *conversationName = "ConversationName", *variableName = "VariableName",
                                    *actorName = "ActorName", *conversantName = "ConversantName",
                                    *benchParrots = "BenchParrots", *bundleType = "BundleType",
                                    *questCost = "questCost", *arg1 = "arg1", *arg2 = "arg2", *arg3 = "arg3",
                                    *arg4 = "arg4", *arg5 = "arg5", *advertisementId = "adid";
    };
    struct ArgValues {
        static constexpr const char *nope = "NOPE", *turnOn = "TurnOn", *turnOff = "TurnOff", *open = "Open",
                                    *success = "Success", *fail = "Fail", *login = "Login",
                                    *logout = "Logout", *sink = "sink", *source = "source",
                                    *continuity = "continuity", *drumFortune = "drumFortune",
                                    *drumLost = "drumLost", *booster = "booster", *drumSpin = "drumSpin",
                                    *drumPrize = "drumPrize", *videoAdReward = "videoAdReward",
                                    *freeResource = "freeResource", *unlockEpisode = "unlockEpisode",
                                    *paid = "paid", *friendsHelp = "friendsHelp", *stars = "stars",
                                    *unlock = "unlock", *socialLoginReward = "socialLoginReward",
                                    *sale = "Sale", *click = "Click", *show = "Show", *hide = "Hide",
                                    *userAction = "UserAction", *enter = "Enter",
                                    *buttonsShow = "ButtonsShow", *start = "Start", *loader = "Loader",
                                    *lobby = "Lobby", *textInputShow = "TextInputShow";
    };
    struct TooltipArgs {
        static constexpr const char* button = "Button";
    };
    struct IsoActionArgs {
        static constexpr const char *isoActionEventType = "IsoActionEventType",
                                    *buildCompleted = "BuildCompleted",
                                    *questActionsCompleted = "QuestActionsCompleted", *idle = "Idle",
                                    *questActionType = "QuestActionType", *isoObjectName = "IsoObjectName",
                                    *isoObjectStateName = "IsoObjectStateName",
                                    *startedByCharacter = "StartedByCharacter",
                                    *startedByUser = "StartedByUser", *idleEventType = "IdleEventType",
                                    *setTile = "SetTile", *buildObject = "BuildObject",
                                    *imageSelectui = "ImageSelectUI",
                                    *imageSelectuiShow = "ImageSelectUIShow",
                                    *imageSelectuiHide = "ImageSelectUIHide", *build = "Build",
                                    *goTo = "GoTo", *x = "X", *y = "Y", *character = "Character";
    };
};

}

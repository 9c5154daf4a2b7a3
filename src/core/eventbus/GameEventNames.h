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
            static constexpr const char* Panel = "Panel";
        };
    };
    struct Music {
        static constexpr const char* name = "Settings.Music";
        struct Args {
            static constexpr const char* Music = "Music";
        };
    };
    struct Sound {
        static constexpr const char* name = "Settings.Sound";
        struct Args {
            static constexpr const char* Sound = "Sound";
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
        static constexpr const char *EVENT_TYPE = "Type", *BUSINESS_EVENT = "BusinessEvent",
                                    *DESIGN_EVENT = "DesignEvent", *PROGRESSION_EVENT = "ProgressionEvent",
                                    *RESOURCE_EVENT = "ResourceEvent", *DELAYED_EVENT = "DelayedEvent",
                                    *TOOLTIP_EVENT = "TooltipEvent", *QUEST_STATE_EVENT = "QuestStateEvent",
                                    *ISO_ACTION_EVENT = "IsoActionEvent",
                                    *SCENE_INITIALIZED_EVENT = "SceneInitializedEvent",
                                    *ADVERTISEMENT_IDENTIFIER_EVENT = "AdId";
    };
    struct Categories {
        static constexpr const char *CATEGORY = "Category", *SETTINGS = "Settings", *SOCIAL = "Social",
                                    *SCENE = "Scene", *CONVERSATION = "Conversation",
                                    *QUEST_TRACKING = "questTracking";
    };
    struct Args {
        static constexpr const char *SUB_CATEGORY = "SubCategory", *RESULT = "Result",
                                    *DELAYED_ID = "delayedId", *FLOW_TYPE = "flowType",
                                    *RESOURCE_CURRENCY = "resourceCurrency", *AMOUNT = "amount",
                                    *ITEM_TYPE = "itemType", *ITEM_ID = "itemId", *MOD_NAME = "modName",
                                    *TRACK_PRICELESS = "trackPriceLess", *TRACK_EMPTY = "trackEmpty",
                                    *QUEST_NAME = "questName", *QUEST_STATE = "questState",
                                    *PREV_QUEST_STATE = "prevQuestState", *PARENT_QUEST_NAME = "parentQuest",
                                    *CONVERSATION_NAME = "ConversationName", *VARIABLE_NAME = "VariableName",
                                    *ACTOR_NAME = "ActorName", *CONVERSANT_NAME = "ConversantName",
                                    *BENCH_PARROTS = "BenchParrots", *BUNDLE_TYPE = "BundleType",
                                    *QUEST_COST = "questCost", *ARG_1 = "arg1", *ARG_2 = "arg2",
                                    *ARG_3 = "arg3", *ARG_4 = "arg4", *ARG_5 = "arg5",
                                    *ADVERTISEMENT_ID = "adid";
    };
    struct ArgValues {
        static constexpr const char *NOPE = "NOPE", *TURN_ON = "TurnOn", *TURN_OFF = "TurnOff",
                                    *OPEN = "Open", *SUCCESS = "Success", *FAIL = "Fail", *LOGIN = "Login",
                                    *LOGOUT = "Logout", *SINK = "sink", *SOURCE = "source",
                                    *CONTINUITY = "continuity", *DRUM_FORTUNE = "drumFortune",
                                    *DRUM_LOST = "drumLost", *BOOSTER = "booster", *DRUM_SPIN = "drumSpin",
                                    *DRUM_PRIZE = "drumPrize", *VIDEO_AD_REWARD = "videoAdReward",
                                    *FREE_RESOURCE = "freeResource", *UNLOCK_EPISODE = "unlockEpisode",
                                    *PAID = "paid", *FRIENDS_HELP = "friendsHelp", *STARS = "stars",
                                    *UNLOCK = "unlock", *SOCIAL_LOGIN_REWARD = "socialLoginReward",
                                    *SALE = "Sale", *CLICK = "Click", *SHOW = "Show", *HIDE = "Hide",
                                    *USER_ACTION = "UserAction", *ENTER = "Enter",
                                    *BUTTONS_SHOW = "ButtonsShow", *START = "Start", *LOADER = "Loader",
                                    *LOBBY = "Lobby", *TEXT_INPUT_SHOW = "TextInputShow";
    };
    struct TooltipArgs {
        static constexpr const char* BUTTON = "Button";
    };
    struct IsoActionArgs {
        static constexpr const char *ISO_ACTION_EVENT_TYPE = "IsoActionEventType",
                                    *BUILD_COMPLETED = "BuildCompleted",
                                    *QUEST_ACTIONS_COMPLETED = "QuestActionsCompleted", *IDLE = "Idle",
                                    *QUEST_ACTION_TYPE = "QuestActionType",
                                    *ISO_OBJECT_NAME = "IsoObjectName",
                                    *ISO_OBJECT_STATE_NAME = "IsoObjectStateName",
                                    *STARTED_BY_CHARACTER = "StartedByCharacter",
                                    *STARTED_BY_USER = "StartedByUser", *IDLE_EVENT_TYPE = "IdleEventType",
                                    *SET_TILE = "SetTile", *BUILD_OBJECT = "BuildObject",
                                    *IMAGE_SELECTUI = "ImageSelectUI",
                                    *IMAGE_SELECTUI_SHOW = "ImageSelectUIShow",
                                    *IMAGE_SELECTUI_HIDE = "ImageSelectUIHide", *BUILD = "Build",
                                    *GOTO = "GoTo", *X = "X", *Y = "Y", *CHARACTER = "Character";
    };
};

}

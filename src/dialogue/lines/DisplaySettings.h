// How conversations are shown. Set on the ParlivoController; somebody who speaks may have their own.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

enum class ContinueButtonMode {
    Never,
    Always,
    OptionalBeforeResponseMenu,
    NotBeforeResponseMenu,
    OptionalBeforePC,
    NotBeforePC,
};
enum class ResponseTimeoutAction { ChooseFirstResponse, EndConversation };
enum class EmTag { None, Em1, Em2, Em3, Em4 };

struct DisplaySettings {
    struct SubtitleSettings {
        bool showNPCSubtitlesDuringLine = true, showNPCSubtitlesWithResponses = true;
        bool showPCSubtitlesDuringLine = false, allowPCSubtitleReminders = false;
        float subtitleCharsPerSecond = 0, minSubtitleSeconds = 0;
        ContinueButtonMode continueButton = ContinueButtonMode::Never;
        bool richTextEmphases = false, informSequenceStartAndEnd = false;

        float readingTime(const std::string& text) const; // seconds
        static void describe(Describe<SubtitleSettings>&);
    };
    struct CameraSettings {
        std::string defaultSequence = "Delay({{end}})", defaultPlayerSequence;
        bool disableInternalSequencerCommands = false;
        static void describe(Describe<CameraSettings>&);
    };
    struct InputSettings {
        bool alwaysForceResponseMenu = true;
        bool includeInvalidEntries = false; // answers whose condition fails are shown all the same
        float responseTimeout = 0;          // seconds; 0 waits for ever
        ResponseTimeoutAction responseTimeoutAction = ResponseTimeoutAction::ChooseFirstResponse;
        EmTag emTagForOldResponses = EmTag::None;
        std::vector<std::string> qteButtons{"Fire1", "Fire2"}; // that answer the signs to be quick
        // Buttons that end a line, and at a menu the conversation; none when empty.
        std::string cancel, cancelConversation;
        static void describe(Describe<InputSettings>&);
    };
    struct AlertSettings {
        bool allowAlertsDuringConversations = false;
        float alertCheckFrequency = 0; // seconds; 0: never
        static void describe(Describe<AlertSettings>&);
    };

    Ref<SceneNode> dialogueUI; // a template, for scenes without a screen of their own
    SubtitleSettings subtitleSettings;
    CameraSettings cameraSettings;
    InputSettings inputSettings;
    AlertSettings alertSettings;

    static void describe(Describe<DisplaySettings>&);
};

}

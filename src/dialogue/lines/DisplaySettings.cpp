/*
 * Describes the settings of conversations by name, group by group, and works out how long a
 * subtitle stays readable. The quoted names are written apart from the C++ members, so renaming a
 * member doesn't change them. Default values stand in the header.
 */
#include "dialogue/lines/DisplaySettings.h"

#include "engine/base/Text.h"

namespace game {

// These lists repeat the enumerators of the header; a new one has to be added here too.
DESCRIBE_ENUM(ContinueButtonMode, Never, Always, OptionalBeforeResponseMenu, NotBeforeResponseMenu,
              OptionalBeforePC, NotBeforePC);
DESCRIBE_ENUM(ResponseTimeoutAction, ChooseFirstResponse, EndConversation);
DESCRIBE_ENUM(EmTag, None, Em1, Em2, Em3, Em4);

// Each group is described by itself, which lets DisplaySettings below take it as a single field.
DESCRIBE(DisplaySettings::SubtitleSettings) {
    using S = DisplaySettings::SubtitleSettings;
    d.field("showNPCSubtitlesDuringLine", &S::showNPCSubtitlesDuringLine);
    d.field("showNPCSubtitlesWithResponses", &S::showNPCSubtitlesWithResponses);
    d.field("showPCSubtitlesDuringLine", &S::showPCSubtitlesDuringLine);
    d.field("allowPCSubtitleReminders", &S::allowPCSubtitleReminders);
    d.field("subtitleCharsPerSecond", &S::subtitleCharsPerSecond);
    d.field("minSubtitleSeconds", &S::minSubtitleSeconds);
    d.field("continueButton", &S::continueButton);
    d.field("richTextEmphases", &S::richTextEmphases);
    d.field("informSequenceStartAndEnd", &S::informSequenceStartAndEnd);
}
DESCRIBE(DisplaySettings::CameraSettings) {
    using S = DisplaySettings::CameraSettings;
    d.field("defaultSequence", &S::defaultSequence);
    d.field("defaultPlayerSequence", &S::defaultPlayerSequence);
    d.field("disableInternalSequencerCommands", &S::disableInternalSequencerCommands);
}
DESCRIBE(DisplaySettings::InputSettings) {
    using S = DisplaySettings::InputSettings;
    d.field("alwaysForceResponseMenu", &S::alwaysForceResponseMenu);
    d.field("includeInvalidEntries", &S::includeInvalidEntries);
    d.field("responseTimeout", &S::responseTimeout);
    d.field("responseTimeoutAction", &S::responseTimeoutAction);
    d.field("emTagForOldResponses", &S::emTagForOldResponses);
    d.field("qteButtons", &S::qteButtons);
    d.field("cancel", &S::cancel);
    d.field("cancelConversation", &S::cancelConversation);
}
DESCRIBE(DisplaySettings::AlertSettings) {
    using S = DisplaySettings::AlertSettings;
    d.field("allowAlertsDuringConversations", &S::allowAlertsDuringConversations);
    d.field("alertCheckFrequency", &S::alertCheckFrequency);
}
// Letters divided by speed, but never less than the minimum: with 20 letters a second and a
// minimum of 2, 60 letters take 3 seconds and 10 letters take 2. Speeds below 1 count as 1, which
// avoids dividing by the default of 0; 60 letters then take a minute. An empty text takes the
// minimum.
float DisplaySettings::SubtitleSettings::readingTime(const std::string& text) const {
    return std::max(minSubtitleSeconds,
                    float(Text::letters(text).size()) / std::max(1.f, subtitleCharsPerSecond));
}

DESCRIBE(DisplaySettings) {
    d.field("dialogueUI", &DisplaySettings::dialogueUI);
    d.field("subtitleSettings", &DisplaySettings::subtitleSettings);
    d.field("cameraSettings", &DisplaySettings::cameraSettings);
    d.field("inputSettings", &DisplaySettings::inputSettings);
    d.field("alertSettings", &DisplaySettings::alertSettings);
}

}

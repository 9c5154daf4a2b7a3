// Begins, ends and advances live events, and leads into their levels.
#pragma once

#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "live/events/framework/BaseSinglePlayerEvent.h"
#include "tools/debug/DebugSceneDependedTool.h"

namespace game {

class DebugToolForSinglePlayerEvents : public DebugSceneDependedTool {
public:
    // How long one may run, as the act "event" takes it.
    static constexpr std::array<const char*, 10> eventIntervals{
        "3 min", "5 min", "15 min", "30 min", "1 hour", "6 hours", "12 hours", "1 day", "7 day", "30 day"};

    // The index of eventList points into events_; levelsList and timeList are used by their chosen
    // text.
    Ref<DropDown> eventList, levelsList, timeList;
    Ref<Label> progressText;
    Ref<InputField> progress;

    void updateEventList();
    // Takes an index into events_; one outside it leaves no event chosen.
    void onEventChanged(int index);
    void onProgressChanged();
    void onSetProgressButtonClick();
    void startSelectedEvent();
    void stopSelectedEvent();
    void runSelectedLevel();

    void onDestroy() override;
    static void describe(Describe<DebugToolForSinglePlayerEvents>&);

protected:
    void init() override;
    // Finishes at once, as this tool has nothing to load.
    Steplet loadingSteplet() override { co_return; }
    void turnOff() override {}

private:
    void followNobody();
    void listLevels();
    // Static, with the tool passed as a Ref, so that after the wait it can test whether the tool
    // still exists before touching it.
    static Steplet unpackLevels(Ref<DebugToolForSinglePlayerEvents> tool, std::string bundle);

    // Null while nothing is chosen. While set, onProgressChanged() is subscribed to it.
    Ref<BaseSinglePlayerEvent> currentEvent_;
    // Kept in the same order as the options of eventList.
    std::vector<Ref<BaseSinglePlayerEvent>> events_;
};

}

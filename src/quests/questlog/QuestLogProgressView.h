// How far the present day of the story has come: its name, its bar, and the gift at the end of that.
#pragma once

#include "dialogue/database/Location.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

class QuestModel;

class QuestLogProgressView : public Scriptlet {
public:
    Ref<Image> progressBar, emblem;
    Ref<Label> percentLabel, dayLabel, locationName;
    Ref<SceneNode> gift;
    float timePerQuest = 0.8f; // seconds in which the bar fills

    const std::shared_ptr<parlivo::Location>& currentLocation() const { return currentLocation_; }
    void notifiOnQuestAbandoned(const QuestModel& quest); // the bar fills by its share, if it is of that day
    bool isFilling() const { return shown_ < float(target_); }
    bool isComplete() const { return target_ >= 100; }

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<QuestLogProgressView>&);

private:
    void setup();
    void show();

    std::shared_ptr<parlivo::Location> currentLocation_;
    int target_ = 0; // per cent
    float shown_ = 0, speed_ = 0;
};

}

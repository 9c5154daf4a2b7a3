// Shows hint bubbles. Whenever the player may move and nothing else happens it asks its kind what there is to tell, and the
// bubble queue for a turn; when that comes it asks again, as the board may have changed.
#pragma once

#include "level/bubbles/BlobController.h"
#include "presentation/hints/InGameHintBlob.h"

namespace game {

class LessonBlobController : public BlobController {
public:
    Ref<BlobFactory> messageFactory; // of bubbles that ask for nothing; blobFactory makes the others

    void registerSession(const Ref<AbstractInGameCycleController>& session) override;

    // Lessons that were learnt for ever on this device.
    static bool isNew(const std::string& pref); // and lessons are on
    static void learn(const std::string& pref);

    static void describe(Describe<LessonBlobController>&);

protected:
    struct Lesson {
        InGameHintNewModel hint;
        std::vector<Ref<SceneNode>> widgets = {}; // beside the board, that it is about
    };
    virtual std::optional<Lesson> due() = 0; // now; it stays due until it is shown
    virtual void onShown(const Lesson&) {}
    virtual void onOver(const InGameHintBlob&) {}
    bool isDue(); // and may be shown
    void ask() {
        if (isDue()) externalDisplay();
    }
    Ref<FMInGameCycleController> level() const { return session().as<FMInGameCycleController>(); }

    Ref<Blob> createBlob() override;

private:
    void onQueueChanged();
    bool isCalm() const;
};

}

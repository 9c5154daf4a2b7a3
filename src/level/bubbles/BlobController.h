// Knows when a bubble is due. It asks the bubble queue for a turn, as a rule; then it makes the bubble, holds the level meanwhile if
// it has to, and says when the bubble is gone, which is at the latest when the level ends. A kind overrides
// registerSession() and follows the level from there.
#pragma once

#include "level/board/AbstractInGameCycleController.h"
#include "level/bubbles/BlobFactory.h"

namespace game {

struct BlobEvent;

class BlobController : public Scriptlet {
public:
    Ref<BlobFactory> blobFactory;
    bool pauseIngame = false; // the level stands still as long as the bubble is there
    bool waitsForTurn = true; // else it comes at once, beside the queue

    bool isModal() const { return isModal_ || pauseIngame; } // the end of a level waits for it
    const Ref<Blob>& blob() const { return blob_; }

    virtual void registerSession(const Ref<AbstractInGameCycleController>&) {} // once its level is there
    void externalDisplay();                                                    // it is due

    // For the queue. False: there is nothing to show.
    virtual bool displayBlob();
    virtual void hideBlob();

    Event<Ref<Blob>> blobDisplayEvent;
    Event<Ref<BlobController>> blobDestroyedEvent;

    void onStart() override;
    void onDestroy() override;
    static void describe(Describe<BlobController>&);

protected:
    const Ref<AbstractInGameCycleController>& session() const { return session_; }
    virtual Ref<Blob> createBlob() { return blobFactory ? blobFactory->createBlob() : nullptr; }

private:
    Steplet waitForSession();
    void onStateChange(InGameState before, InGameState now);
    BlobEvent facts(const Blob& blob) const;
    void onFinishDisplay(const Ref<Blob>& blob);
    void onDestroyed();

    Ref<AbstractInGameCycleController> session_;
    Ref<Blob> blob_;
    Lock pause_; // of the session
    bool isModal_ = true;
};

}

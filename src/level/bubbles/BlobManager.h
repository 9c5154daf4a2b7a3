// The queue of the bubbles in a level: one is shown at a time, in the order of the requests, each a moment after the one
// before has gone. Found through the scene's registry.
//
// While one is waited for the player can't touch anything, unless it only says something by the way.
#pragma once

#include "level/bubbles/BlobController.h"

namespace game {

class BlobManager : public Scriptlet {
public:
    double blobShowDelay = 0.2; // seconds of real time

    void requestBlobShow(const Ref<BlobController>& controller);
    void requestBlobHide(const Ref<BlobController>& controller); // also one that still waits

    int activeBlobAmount() const { return int(queue_.size()); } // the one that is shown included
    bool isModalOnTop() const;                                  // the level's end waits for it
    Event<> activeBlobAmountChanged;

    void onCreate() override;
    void onFrame() override;
    void onDisable() override;
    static void describe(Describe<BlobManager>&);

private:
    void showNext();
    void holdInput();
    void onFinished(const Ref<BlobController>& controller);

    std::deque<Ref<BlobController>> queue_;
    double showAt_ = 0; // real time; 0: the first one is shown
    std::vector<Lock> locks_;
};

}

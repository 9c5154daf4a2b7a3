// The entry of a build with the publisher's kit: the game goes on when that is ready, or doesn't get ready.
#pragma once

#include "app/startup/PreloaderLoader.h"

namespace game {

class KestrunePreloaderLoader : public PreloaderLoader {
public:
    void onCreate() override;
    static void describe(Describe<KestrunePreloaderLoader>&);

protected:
    bool isReady() const override { return kestruneInitialized_; }

private:
    bool kestruneInitialized_ = false;
};

}

// Who has logged in through the page around the game. Only where there is one does it also pass on what the page knows.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class WebGLDataCollector : public Scriptlet {
public:
    const std::string& uid() const { return uid_; }
    const std::string& source() const { return source_; } // of the log-in

    void onWebLoginCompleted(const std::string& uid, const std::string& source);

    void onCreate() override;
    void onStart() override;
    static void describe(Describe<WebGLDataCollector>&);

private:
    std::string uid_, source_;
};

}

/*
 * Connects to Bottle Post from the command line with a given name and word, with no window opened,
 * and writes to the log only if the connection is refused.
 */
#include "core/acts/Act.h"
#include "core/log/DebugConsole.h"
#include "engine/base/Describe.h"
#include "social/bottle/BottlePost.h"

namespace game {

// As the window does it.
class ConnectAct : public Act {
public:
    ConnectAct() : Act("connect", "connects to Bottle Post, with a name and a secret word", "--connect") {
        takes("name", name_);
        takes("word", word_);
    }
    void begin() override {
        auto post = BottlePost::current();
        if (!post) throw Error("there is no server for Bottle Post");
        // The answer may come after begin() has returned, so the callback holds its own copy of
        // the name and nothing of the act.
        post->connect(name_, word_, [name = name_](const std::string& refusal) {
            if (!refusal.empty())
                DebugConsole::log("Bottle Post doesn't connect " + name + ": " + refusal, LogType::Error);
        });
    }
    static void describe(Describe<ConnectAct>&);

private:
    std::string name_, word_;
};

DESCRIBE(ConnectAct) { d.base<Act>().creates<Act>(); }

}

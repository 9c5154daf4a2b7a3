// A moment of the game that can be brought back.
#include "core/acts/Act.h"
#include "engine/base/Describe.h"
#include "tools/debug/player/AppDataProcessor.h"
#include "tools/debug/player/ProgressSaver.h"

namespace game {

namespace {

class KeepAct : public Act {
public:
    KeepAct() : Act("keep", "all that the player has, as it is now, under that name") {
        takes("name", name_);
    }
    // Saving goes through AppDataProcessor while RestoreAct loads through ProgressSaver, so the
    // two must agree on what a name stands for.
    void begin() override { AppDataProcessor().save(name_); }
    static void describe(Describe<KeepAct>&);

private:
    std::string name_;
};

class RestoreAct : public Act {
public:
    RestoreAct()
        : Act("restore", "what was kept under that name: the game ends, and has it at its next start") {
        // The names come from the class that KeepAct saves with. They are looked up when the
        // function is called, not when the act is built, so later saves can be among them.
        takes("name", name_, [] { return AppDataProcessor().getSavesList(); });
    }
    void begin() override { ProgressSaver::load(name_); }
    static void describe(Describe<RestoreAct>&);

private:
    std::string name_;
};

DESCRIBE(KeepAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(RestoreAct) { d.base<Act>().creates<Act>(); }

}

}

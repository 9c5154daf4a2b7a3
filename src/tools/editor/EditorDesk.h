// What the level editor works on. It stays while the level is tried out, and so does the editor's server.
#pragma once

#include "engine/base/Action.h"
#include "engine/scene/Scriptlet.h"
#include "tools/editor/BoardBrush.h"
#include "tools/editor/LevelFile.h"
#include "tools/editor/server/EditorServer.h"

namespace game {

class LvlModel;

class EditorDesk : public Scriptlet {
public:
    static inline int firstLevel = 1;
    static inline std::filesystem::path levels = "content/levels";
    static Ref<EditorDesk> instance(); // made when it's asked for

    BoardBrush brush;

    LevelFile& file() { return *file_; }
    LevelDraft& draft() { return *draft_; }
    bool hasLevel() const { return file_ && draft_; }
    bool has(int number) const { return std::filesystem::exists(LevelFile::pathOf(levels, number)); }
    // False: there are strokes that an earlier run didn't save, and somebody has to say what becomes of them.
    bool open(int number);
    void takeKept(); // goes on with them
    void openAnew(); // as the disk has it, without what was drawn here

    std::shared_ptr<LvlModel> model() const; // of the catalogue; of a new level that of another one

    // Both tell what went wrong, or nothing.
    void save(Action<std::string> done);
    void addLevel(Action<std::string> done); // behind the last one; it's open then
    // The levels between hand their boards on by one place, as the player's progress goes by numbers. Broken off, it leaves one
    // board twice, and this one as strokes of its new number that weren't saved.
    void moveTo(int number, Action<std::string> done);

    void onCreate() override;
    static void describe(Describe<EditorDesk>&);

private:
    int lastLevel() const;
    // `before`: what stands there now, as far as one knows.
    void send(int number, const std::string& text, const std::string& before, Action<std::string> done);
    void handOn(std::vector<std::pair<int, std::string>> boards, Action<std::string> done);

    std::optional<LevelFile> file_;
    std::optional<LevelDraft> draft_;
    std::optional<editor::EditorServer> server_;
    std::set<int> seen_;        // levels that were open in this run
    std::map<int, int> newIds_; // of levels that it has added, by their numbers
    int adding_ = 0;            // a level that the server was asked for, until it answers
    bool isBusy_ = false;
};

}

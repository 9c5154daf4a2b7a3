// What the level editor works on: D::i<EditorDesk>(), once it was open. It stays while the level is tried out, and so does the
// editor's server.
#pragma once

#include "engine/base/Action.h"
#include "engine/scene/Scriptlet.h"
#include "tools/editor/BoardBrush.h"
#include "tools/editor/BotGames.h"
#include "tools/editor/LevelFile.h"
#include "tools/editor/server/BaseServerApi.h"
#include "tools/editor/server/EditorServer.h"

namespace game {

class LvlModel;

class EditorDesk : public Scriptlet {
public:
    static inline int firstLevel = 1;
    static inline std::filesystem::path levels = "content/levels"; // or those of a live event
    static inline std::string boards; // "night": these boards of the levels; empty: those for everybody
    // What to begin with: "60", "night/12", "buoys/4". Throws an Error when there is no such level.
    static void choose(const std::string& level);

    BoardBrush brush;
    // How the bot has fared, and with which text.
    std::string tried;
    std::optional<BotGames::Figures> figures;

    LevelFile& file() { return *file_; }
    LevelDraft& draft() { return *draft_; }
    std::string title() const { return nameOf(file_->number, boards); } // "60", "night/12", "buoys/4"
    bool hasLevel() const { return file_ && draft_; }
    bool has(int number) const { return std::filesystem::exists(LevelFile::pathOf(levels, number, boards)); }
    int next(int way) const; // the nearest level with such a board, up or down; 0: there is none
    // With all that wasn't saved. False: an earlier run has left strokes, and somebody has to say what becomes of them.
    bool open(int number);
    void openAnew(); // as the disk has it; what was drawn here can be taken back from there

    std::shared_ptr<LvlModel> model() const; // of the catalogue; of a new level that of another one

    // Both tell what went wrong, or nothing.
    void save(Action<std::string> done);
    void addLevel(Action<std::string> done); // behind the last one; it's open then
    // The levels between hand their boards on by one place, as the player's progress goes by numbers, and those of the night
    // likewise; none of them may have strokes that weren't saved. Broken off, it leaves one board twice, and this one as strokes
    // of its new number that weren't saved.
    void moveTo(int number, Action<std::string> done);
    bool isMoving() const { return isMoving_; } // meanwhile numbers mean now this, now that

    void onCreate() override;
    static void describe(Describe<EditorDesk>&);

private:
    struct Board {
        std::string boards; // its folder
        int number;
        std::string text; // empty: there is none any more
    };
    static std::string bundle(); // of a live event, whose levels are edited
    static std::string nameOf(int number, const std::string& boards); // in the catalogue
    void startServer();
    editor::BaseServerApi server(); // which runs
    std::vector<std::string> foldersOfBoards() const;
    std::string unsavedBetween(int one, int other) const; // a board with strokes; empty: there is none
    void moveDrafts(int from, int to);
    int lastLevel() const;
    // `before`: what stands there now, as far as one knows.
    void send(const Board& board, const std::string& before, Action<std::string> done);
    void handOn(std::vector<Board> boards, Action<std::string> done); // the last one comes first

    std::optional<LevelFile> file_;
    std::map<int, LevelDraft> drafts_; // of all levels that were open in this run: each can still be undone
    LevelDraft* draft_ = nullptr;      // the open one
    std::optional<editor::EditorServer> server_;
    int adding_ = 0; // a level that the server was asked for, until it answers
    bool isBusy_ = false, isMoving_ = false;
};

}

/*
 * Holds the open level between the disk, a draft that can be undone and the editor's server.
 * choose() sets the static folder and number before the desk exists; open() then reads the file
 * and ties it to the draft of that number, which the other methods rely on. Saving, moving and
 * adding send a request and finish in its answer, and isBusy_ lets just one of them run at a time.
 * Boards reach the server through send(), and a move is a chain of such sendings.
 */
#include "tools/editor/EditorDesk.h"

#include "app/bundles/EventLevels.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/util/StringTools.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "models/catalogue/LvlModel.h"
#include "models/ingame/LevelImporter.h"

namespace game {

DESCRIBE(EditorDesk) { d.base<Scriptlet>(); }

namespace {

// Null while there is no manager or no model manager, so whoever calls has to check.
std::shared_ptr<LvlModel> modelOf(const std::string& name) {
    auto manager = D::i<AbstractGEManager>();
    auto models = manager ? manager->getModelManager() : nullptr;
    return models ? models->getModel<LvlModel>(name) : nullptr;
}

}

void EditorDesk::choose(const std::string& level) {
    size_t slash = level.find('/');
    std::string folder = slash == level.npos ? "" : level.substr(0, slash);
    // "buoys/4" gives the folder "buoys" and 4. "60" has no slash, so the folder is empty and the
    // whole text is parsed. What is no number becomes 0, which the check below refuses.
    int number = Text::parse<int>(level.substr(slash == level.npos ? 0 : slash + 1)).value_or(0);
    auto inBundle = std::filesystem::path("content/bundles") / folder / "levels";
    // A folder that has levels among the bundles is a live event: `levels` moves there and
    // `boards` stays empty. Another name is taken for a folder of boards within the usual levels.
    if (!folder.empty() && std::filesystem::exists(inBundle))
        levels = inBundle;
    else
        boards = folder;
    firstLevel = number;
    // A dot is refused as well, since a folder like ".." would lead out of the levels.
    if (folder.find_first_of("./") != folder.npos || number < 1 ||
        !std::filesystem::exists(LevelFile::pathOf(levels, number, boards)))
        throw Error("there is no level " + level + " in " + (levels / boards).string());
}

std::string EditorDesk::bundle() {
    // From "content/bundles/buoys/levels" this is "content/bundles/buoys", which lies in
    // "bundles", so the answer is "buoys". For "content/levels" the folder above has another name,
    // and the answer is empty.
    auto folder = levels.parent_path();
    return folder.parent_path().filename() == "bundles" ? folder.filename().string() : "";
}

std::string EditorDesk::nameOf(int number, const std::string& boards) {
    // Given boards win over the event: "night" and 12 make "night/12", no boards within "buoys"
    // make "buoys/4", and neither makes "60".
    std::string folder = boards.empty() ? bundle() : boards;
    return (folder.empty() ? "" : folder + "/") + std::to_string(number);
}

void EditorDesk::onCreate() {
    // What the start has told would lie over the editor's own notices.
    int last = Toast::log("", Toast::LogLevel::Debug, 0);
    // The empty entry above is logged for its id, which ends the range; it's stopped along with
    // the earlier ones.
    for (int id = 0; id <= last; ++id) Toast::stopLog(id);
    startServer();
    if (!bundle().empty()) startSteplet(EventLevels::unpack(bundle()));
}

void EditorDesk::startServer() {
    // On Linux this link leads to the running program. replace_filename() swaps the last part of
    // the path, so content and leveltext are looked for beside the program, whatever the working
    // folder is.
    auto program = std::filesystem::canonical("/proc/self/exe");
    try {
        server_.emplace(levels, Device::dataFolder(), program.replace_filename("content").string(),
                        "scripts/server.py", program.replace_filename("leveltext").string());
    } catch (const Error& error) {
        // Without a server one can still open and draw. server_ stays empty after the throw, so
        // server() tries again at the next request.
        Log::warning(error.what());
    }
}

// Only when it's needed: one that can't live isn't started again and again.
editor::BaseServerApi EditorDesk::server() {
    if (!server_ || server_->hasEnded()) startServer();
    using Settings = editor::ServerApiSettings;
    return editor::BaseServerApi(*Settings::getServerApiSettingsByName(Settings::debug));
}

bool EditorDesk::open(int number) {
    file_.emplace(levels, number, boards);
    // A level that was open before in this run keeps its draft with all its strokes. A new draft
    // starts with the file's own text, so that strokes taken over below can be undone back to it.
    auto [draft, isNew] = drafts_.try_emplace(number, file_->opened());
    // The pointer leads into a std::map, whose elements stay where they are when others are added.
    draft_ = &draft->second;
    bool hasStrokes = file_->kept().has_value();
    draft_->type(hasStrokes ? file_->takeKept() : file_->opened());
    // False just for a draft that is new in this run while its file had strokes kept: those come
    // from an earlier run.
    return !isNew || !hasStrokes;
}

void EditorDesk::openAnew() {
    // Accepted first, as the next line takes the text from opened().
    file_->accept(file_->onDisk());
    draft_->type(file_->opened());
}

// Gaps are skipped: with night boards for 12 and 15, going up from 12 gives 15. The end is that of
// the levels themselves, not of their boards.
int EditorDesk::next(int way) const {
    int last = lastLevel();
    for (int number = file_->number + way; number > 0 && number <= last; number += way)
        if (has(number)) return number;
    return 0;
}

std::shared_ptr<LvlModel> EditorDesk::model() const {
    // Asked without boards, so "night/12" gets the model of level 12.
    auto own = modelOf(nameOf(file_->number, ""));
    return own ? own : modelOf(nameOf(firstLevel, ""));
}

void EditorDesk::send(const Board& board, const std::string& before, Action<std::string> done) {
    auto answered = [done, board](const std::string&, const std::shared_ptr<editor::IServerError>& error) {
        // The answer may have got lost after all was done.
        bool isDone = !error || LevelFile(levels, board.number, board.boards).opened() == board.text;
        // After an error the disk is read again. If it holds the text that was sent, the change
        // counts as done and no problem is told.
        done(isDone ? "" : error->msg());
    };
    std::string name = nameOf(board.number, board.boards);
    bool isMain = name == std::to_string(board.number);
    // A plain level such as "60" has its number as id; "night/12" and "buoys/4" get one made from
    // the name.
    int id = isMain ? board.number : StringTools::idOf(name);
    constexpr int any = 1; // season and episode: the server finds boards by their ids
    JSONClass sent;
    sent.add("text", board.text);
    // The version belongs to the text that was there before, not to the one sent.
    sent.add("version", LevelFile::versionOf(before));
    // The order decides: a level itself is saved whatever its text is, so just its other boards
    // can be deleted. Of those, an empty text deletes, a text over an earlier one saves, and a
    // text where nothing stood creates.
    if (board.boards.empty()) return server().saveLvl(sent.toString(), any, any, id, {this, answered});
    if (board.text.empty())
        return server().deleteInGameSelector(any, any, board.number, id, {this, answered});
    if (!before.empty())
        return server().saveSelector(sent.toString(), any, any, board.number, id, {this, answered});
    // A new board has no id to be addressed by, so it names its level and the condition under
    // which it is shown.
    sent.add("level_id", board.number);
    sent.add("condition", board.boards == LevelImporter::nightFolder ? LevelImporter::winners : board.boards);
    server().createInGameSelector(sent.toString(), any, any, board.number, {this, answered});
}

void EditorDesk::save(Action<std::string> done) {
    // While something else is under way this returns without calling `done`.
    if (std::exchange(isBusy_, true)) return;
    std::string text = draft_->text();
    auto saved = [this, done, text, number = file_->number](const std::string& problem) {
        isBusy_ = false;
        // Another level may have been opened before the answer came; file_ is then a different
        // file and mustn't take this text. The text is the one that was sent, not what the draft
        // holds by now.
        if (problem.empty() && file_->number == number) {
            file_->accept(text);
            file_->keep(draft_->text()); // somebody has drawn on
        }
        done(problem);
    };
    send({boards, file_->number, text}, file_->opened(), {this, saved});
}

// Folders in `levels` but those with the levels of a season.
std::vector<std::string> EditorDesk::foldersOfBoards() const {
    // A folder belongs to a season when a file with its name and the ending lies beside it. The
    // order of the folders is whatever the disk gives.
    std::vector<std::string> folders;
    for (auto& entry : std::filesystem::directory_iterator(levels))
        if (entry.is_directory() &&
            !std::filesystem::exists(entry.path().string() + LevelImporter::seasonEnding))
            folders.push_back(entry.path().filename().string());
    return folders;
}

std::string EditorDesk::unsavedBetween(int one, int other) const {
    auto folders = foldersOfBoards();
    // The empty name stands for the levels themselves. Both ends are looked at, whichever is the
    // larger.
    folders.insert(folders.begin(), "");
    for (int number = std::min(one, other); number <= std::max(one, other); ++number)
        for (const std::string& folder : folders)
            if (LevelFile file(levels, number, folder); file.kept()) return file.name();
    return "";
}

void EditorDesk::moveDrafts(int from, int to) {
    int step = to > from ? 1 : -1;
    // Moving 3 to 6 takes out the draft of 3, puts 4 at 3, 5 at 4 and 6 at 5, and then the first
    // one at 6. It has to leave first, as insert() doesn't replace a draft under a taken number.
    // The nodes change their keys without a copy, so strokes and draft_ survive.
    auto moved = drafts_.extract(from);
    auto put = [this](auto draft, int number) {
        // A level that wasn't open in this run has no draft, and an empty node has no key to set.
        if (draft.empty()) return;
        draft.key() = number;
        drafts_.insert(std::move(draft));
    };
    for (int one = from; one != to; one += step) put(drafts_.extract(one + step), one);
    put(std::move(moved), to);
}

void EditorDesk::moveTo(int number, Action<std::string> done) {
    int from = file_->number, step = number > from ? 1 : -1;
    if (!boards.empty()) return done("other boards go along with their level");
    if (draft_->text() != file_->opened()) return done("save it first");
    if (!has(number) || number == from) return done("there is no other level of this number");
    if (auto unsaved = unsavedBetween(from, number); !unsaved.empty())
        return done(unsaved + " has strokes that weren't saved");
    if (std::exchange(isBusy_, true)) return done("something else is being saved");
    isMoving_ = true;
    std::vector<Board> changes;
    std::vector<LevelFile> targets;
    auto folders = foldersOfBoards();
    folders.insert(folders.begin(), "");
    for (const std::string& folder : folders) {
        auto textOf = [&](int one) { return LevelFile(levels, one, folder).opened(); };
        auto change = [&](int one, const std::string& text) {
            // Boards that are equal already are left out. All texts are read before the first one
            // is sent, so no step sees the result of another.
            if (textOf(one) != text) changes.push_back({folder, one, text});
        };
        // From 3 to 5, board 3 gets the text of 4, and 4 that of 5; after the loop 5 gets the old
        // text of 3.
        for (int one = from; one != number; one += step) change(one, textOf(one + step));
        change(number, textOf(from));
        targets.emplace_back(levels, number, folder);
        // The first change overwrites the moved board, and its text arrives with the last one.
        // Kept as strokes of the target, it outlives a break in between.
        if (!textOf(from).empty()) targets.back().keep(textOf(from));
    }
    // handOn() takes from the back, so reversed they go out in the order in which they were
    // collected.
    std::ranges::reverse(changes);
    auto moved = [this, done, from, number, targets](const std::string& problem) mutable {
        isBusy_ = isMoving_ = false;
        if (problem.empty()) {
            // Now that the texts have arrived, the strokes kept for a break are settled with what
            // the disk has.
            for (LevelFile& target : targets) target.accept(target.onDisk());
            // Before open(), which looks for the draft under the new number.
            moveDrafts(from, number);
            open(number);
        }
        done(problem);
    };
    handOn(std::move(changes), {this, moved});
}

// Sends one board and calls itself with the rest once the answer is there, so two requests never
// overlap. The first problem ends the chain, and the boards left over stay as they are.
void EditorDesk::handOn(std::vector<Board> boards, Action<std::string> done) {
    if (boards.empty()) return done("");
    Board board = boards.back();
    boards.pop_back();
    auto next = [this, boards, done](const std::string& problem) {
        problem.empty() ? handOn(boards, done) : done(problem);
    };
    send(board, LevelFile(levels, board.number, board.boards).opened(), {this, next});
}

int EditorDesk::lastLevel() const {
    // Counts up to the first gap: 1, 2, 3 and 5 give 3. Without any level it's 1.
    int number = 1;
    while (std::filesystem::exists(LevelFile::pathOf(levels, number + 1))) ++number;
    return number;
}

void EditorDesk::addLevel(Action<std::string> done) {
    // Its answer may have got lost: the server knows it by its name.
    if (!boards.empty()) return done("open a level, not one of its other boards");
    if (!bundle().empty()) return done("an event has as many levels as points on its map");
    // After an error adding_ stays, so the next try asks for the same number. If 61 was made but
    // its answer got lost, lastLevel() + 1 would already be 62.
    int added = adding_ ? adding_ : lastLevel() + 1;
    std::shared_ptr<LvlModel> model;
    // The nearest lower level that the catalogue knows lends its episode, as levels just added may
    // not be in it.
    for (int number = added - 1; number > 0 && !model; --number) model = modelOf(nameOf(number, ""));
    auto episode = model ? model->episode() : nullptr;
    if (!episode) return done("there is no episode for a new level");
    if (std::exchange(isBusy_, true)) return;
    adding_ = added;
    JSONClass sent;
    sent.add("name", nameOf(added, ""));
    sent.add("title", "New Level");
    auto answered = [this, done, added](const std::string&,
                                        const std::shared_ptr<editor::IServerError>& error) {
        isBusy_ = false;
        if (error) return done(error->msg());
        adding_ = 0;
        open(added);
        done("");
    };
    server().createLvl(sent.toString(), episode->seasonId(), episode->id, {this, answered});
}

}

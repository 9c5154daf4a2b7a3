/*
 * Runs the map editor's scene on a folder of test levels and works it by pointer, keys and direct
 * calls. The board and the text field show one level, and what is drawn, typed or undone must
 * appear in both; what isn't saved is kept on the disk. The tests also cover moving a level to
 * another number, files changed by somebody else, and a server process that ends. The level folder
 * and the handler for web requests are shared by the whole program, so they are put back after
 * use.
 */
#include "tools/editor/MapEditor.h"

#include "core/files/FileWriter.h"
#include "engine/assets/Bundle.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/libs/Web.h"
#include "engine/scene/Scenes.h"
#include "tests/support/TestGame.h"
#include "tools/editor/server/ServerApiSettings.h"

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

namespace game {

namespace {

const std::string shoal = R"(name: Shoal
moves: 20
goals: redBlock 9
colours: red green blue
board:
    o o o o
    o 1 1 o
    o o o o
)";

class MapEditorTest : public testing::Test {
protected:
    // The folder, the first level and its file must be there before the scene loads, as the editor
    // opens that level while it starts. The five frames give it time to do so.
    MapEditorTest() {
        EditorDesk::levels = Device::dataFolder() / "levels";
        EditorDesk::firstLevel = 7;
        Files::replace(EditorDesk::levels / "7.level", shoal);
        Bundle::open(TestGame::withContent().content + "/bundles/tools");
        Scenes::load("mapEditor");
        game.frames(5);
        editor = Scenes::find<MapEditor>();
    }
    // The folder is static and would otherwise carry over into later tests.
    ~MapEditorTest() { EditorDesk::levels = "content/levels"; }

    // The tap needs some frames to be pressed, released and worked into the text.
    void paint(const std::string& ware, IntVector2 place) {
        editor->choose(ware);
        Input::simulate().tap(editor->board->pointOf(place));
        game.frames(4);
    }

    void press(Key key) {
        Input::simulate().key(key);
        game.frames(2);
    }
    static void write(const std::string& file, const std::string& text) {
        Files::replace(EditorDesk::levels / (file + ".level"), text);
    }
    // Gives back the problem, or an empty text if the move went well. "none yet" stays when no
    // answer came, so silence can't pass for success. While the move is under way it also tries to
    // go on and to resize, both of which must have no effect.
    std::string moveTo(int number) {
        std::string problem = "none yet";
        auto desk = D::i<EditorDesk>();
        desk->moveTo(number, {[&](const std::string& answer) { problem = answer; }});
        if (desk->isMoving()) {
            editor->openNext();
            editor->resize("Wider");
            EXPECT_EQ(editor->text->text(), shoal) << "nothing changes until it is through";
        }
        game.frames(30);
        return problem;
    }

    // Declared before the editor, so the game runs before the constructor's body loads the scene
    // and is still there when the reference goes.
    TestGame game{TestGame::withContent()};
    Ref<MapEditor> editor;
};

}

TEST_F(MapEditorTest, boardAndTextAreTwoViewsOfOneLevel) {
    ASSERT_TRUE(editor);
    EXPECT_EQ(editor->text->text(), shoal);
    paint("bv_box3", {0, 0});
    EXPECT_NE(editor->text->text().find("    3 o o o\n"), std::string::npos) << editor->text->text();
    // Marks count lines from 0. Five lines come before the board, so its bottom row, the third, is
    // 7.
    EXPECT_EQ(editor->text->marks.count(7), 1u) << "the painted line";
    FileWriter::finish();
    EXPECT_EQ(LevelFile(EditorDesk::levels, 7).kept(), editor->text->text()) << "each stroke is on the disk";
    editor->undo();
    EXPECT_EQ(editor->text->text(), shoal);

    editor->text->onDown({});
    editor->text->onUp({});
    Input::add({.kind = InputEvent::Kind::Text, .finger = 0, .point = {}, .key = {}, .text = "hint "});
    game.frames(2);
    EXPECT_TRUE(editor->text->marks[0].note.size()) << "a wrong line says why";
    editor->save();
    EXPECT_TRUE(editor->notice->text.starts_with("Not saved. line 1")) << editor->notice->text;
    editor->undo();
    EXPECT_TRUE(editor->text->marks[0].note.empty());
}

TEST_F(MapEditorTest, keysTakeBackWhatWasPaintedAndTyped) {
    editor->resize("Wider");
    EXPECT_NE(editor->text->text().find("    o 1 1 o o\n"), std::string::npos);
    paint("bv_box3", {0, 0});
    editor->text->onDown({});
    editor->text->onUp({});
    // The letters come as separate events with frames between them, yet they must form one undo
    // step.
    for (const char* letter : {"#", " ", "a"}) {
        Input::add({.kind = InputEvent::Kind::Text, .text = letter});
        game.frames(2);
    }
    press(Key::Undo);
    EXPECT_TRUE(editor->text->text().starts_with("name")) << "all that was typed in one go";
    // After the typing, these two take back the stroke and the resize. The redo further down then
    // brings back the resize alone.
    press(Key::Undo);
    press(Key::Undo);
    EXPECT_EQ(editor->text->text(), shoal);
    press(Key::Redo);
    EXPECT_NE(editor->text->text().find("    o 1 1 o o\n"), std::string::npos);
}

TEST_F(MapEditorTest, otherBoardsGoAlongWithTheirLevel) {
    for (const char* level : {"8", "9"}) write(level, std::string("name: ") + level);
    // Of the night boards there are 7 and 9 but no 8, which is what makes the move below create
    // one and delete another.
    write("night/7", "name: night of 7");
    write("night/9", "name: night of 9");
    using Settings = game::editor::ServerApiSettings;
    auto& server = *Settings::getServerApiSettingsByName(Settings::debug);
    server.url = server.newUrl = "http://127.0.0.1:9";
    std::string asked;
    // Boils each request down to what it does and the first word of the level's name. In encoded
    // text "name%3A%20Shoal%0A" the 10 skips the key, colon and space, and the next % ends the
    // name, which leaves "Shoal".
    Web::answer([&](const WebRequest& request) {
        std::string text = request.url() + " " + request.sentText();
        size_t name = text.find("name%3A");
        for (const char* what : {"/save&", "/save-adaptation&", "/create-adaptation&", "_method=delete"})
            if (text.find(what) != text.npos) asked += what;
        asked += name == text.npos
                     ? " -\n"
                     : " " + text.substr(name + 10, text.find_first_of("%\"", name + 10) - name - 10) + "\n";
        return WebAnswer{200, "{\"id\": 1}"};
    });
    EXPECT_EQ(moveTo(9), "");
    Web::answer({});
    // Levels 8 and 9 move down by one and Shoal becomes 9. Of the night boards the one of 9 goes
    // to 8, where it has to be created, and the one of 7 replaces that of 9.
    EXPECT_EQ(asked, "/save& 8\n/save& 9\n/save& Shoal\n"
                     "_method=delete -\n/create-adaptation& night\n/save-adaptation& night\n")
        << "level 8 has no night board, so 7 has none any more";
}

TEST_F(MapEditorTest, whatSomebodyElseWroteIsNotOverwritten) {
    paint("bv_box3", {0, 0});
    // Written past the editor, so the file no longer holds what the editor opened.
    Files::replace(EditorDesk::levels / "7.level", "name: Other\n");
    editor->save();
    EXPECT_TRUE(editor->question->isOpen());
    EXPECT_EQ(editor->question->asked->text, "7.level has changed since you opened it");
    std::string mine = editor->text->text();
    editor->text->onDown({});
    editor->text->onUp({});
    Input::add({.kind = InputEvent::Kind::Text, .text = "x"});
    game.frames(2);
    EXPECT_EQ(editor->text->text(), mine) << "nothing changes until that is answered";
    press(Key::Back);
    EXPECT_FALSE(editor->question->isOpen());
    EXPECT_EQ(editor->text->text(), mine) << "nothing is decided by that";
    editor->save();
    // The second answer takes over the other text and leaves the file alone. One's own text isn't
    // lost, since the undo below brings it back.
    editor->question->answerSecond();
    EXPECT_EQ(editor->text->text(), "name: Other\n");
    EXPECT_EQ(*Files::read(EditorDesk::levels / "7.level"), "name: Other\n");
    editor->undo();
    EXPECT_EQ(editor->text->text(), mine);
}

TEST_F(MapEditorTest, aServerThatHasEndedIsStartedAgain) {
    // Reads the child processes from /proc and takes the last one listed; 0 means there is none.
    auto running = [] { // the latest: those of other tests may not be quite gone
        std::string self = std::to_string(getpid());
        auto children =
            Text::split(Files::read("/proc/" + self + "/task/" + self + "/children").value_or(""), " ");
        std::erase(children, "");
        return children.empty() ? 0 : std::atoi(children.back().c_str());
    };
    std::string asked;
    Web::answer([&](const WebRequest& request) {
        asked = request.url();
        // Writes the file as a server would, so the next save finds on the disk what the editor
        // holds and asks no question.
        write("7", editor->text->text());
        return WebAnswer{200, "{}"};
    });
    // Resizes first so that there is something to save, then gives back the part of the address
    // before "/index", which tells one server from another.
    auto save = [&] {
        editor->resize("Wider");
        editor->save();
        game.frames(5);
        return asked.substr(0, asked.find("/index"));
    };
    int first = running();
    ASSERT_GT(first, 0);
    std::string address = save();
    kill(first, SIGKILL);
    siginfo_t end;
    // Waits until the process has really ended, but WNOWAIT leaves its exit status in place, so
    // the editor can still find out for itself that its server is gone.
    waitid(P_PID, id_t(first), &end, WEXITED | WNOWAIT);
    EXPECT_NE(save(), address);
    EXPECT_NE(running(), first);
    EXPECT_GT(running(), 0);
    Web::answer({});
}

TEST_F(MapEditorTest, strokesStayWithTheirLevel) {
    for (const char* level : {"8", "9"}) write(level, std::string("name: ") + level);
    editor->open(8);
    editor->resize("Wider");
    std::string drawn = editor->text->text();
    editor->open(7);
    // Moving 7 to 9 would shift level 8 as well, so its unsaved strokes stop the move.
    EXPECT_EQ(moveTo(9), "8.level has strokes that weren't saved");
    EXPECT_EQ(editor->text->text(), shoal);
    editor->open(8);
    EXPECT_EQ(editor->text->text(), drawn);
    editor->undo();
    EXPECT_EQ(editor->text->text(), "name: 8") << "each level can be undone, whatever was open meanwhile";
}

}

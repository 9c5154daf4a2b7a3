/*
 * Reads a level's text from the levels folder and keeps unsaved strokes as two files in the
 * device's data folder: the newest text and the text it started from. The level's own file isn't
 * written here; accept() is told which text counts as standing there, and both kept files go.
 */
#include "tools/editor/LevelFile.h"

#include "core/files/FileWriter.h"
#include "core/util/Sha256.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"

namespace game {

std::filesystem::path LevelFile::pathOf(const std::filesystem::path& levels, int number,
                                        const std::string& boards) {
    return levels / boards / (std::to_string(number) + ".level");
}

LevelFile::LevelFile(const std::filesystem::path& levels, int number, const std::string& boards)
    : number(number), boards(boards), path_(pathOf(levels, number, boards)), opened_(onDisk()) {}

std::string LevelFile::name() const { return pathOf("", number, boards).string(); }

std::string LevelFile::onDisk() const { return Files::read(path_).value_or(""); }
std::string LevelFile::versionOf(const std::string& text) { return Sha256::of(text).substr(0, 16); }

std::filesystem::path LevelFile::keptPath(const char* what) const {
    auto folder =
        Device::dataFolder() / "strokes" / path_.parent_path().relative_path(); // "60" is in several
    return folder / (std::to_string(number) + what);
}

void LevelFile::keep(const std::string& text) {
    if (text == opened_) return accept(text);
    // kept() asks for ".level" alone, so the text it started from has to be there before it.
    FileWriter::write(keptPath(".opened"), opened_);
    FileWriter::write(keptPath(".level"), text);
}

std::optional<std::string> LevelFile::kept() const {
    auto text = FileWriter::read(keptPath(".level"));
    return text && *text != opened_ ? text : std::nullopt;
}

std::string LevelFile::takeKept() {
    // Fetched first, since kept() compares with opened_. The older opened text then lets
    // MapEditor::save() notice that the file has changed meanwhile.
    std::string text = kept().value_or(opened_);
    opened_ = FileWriter::read(keptPath(".opened")).value_or(opened_);
    return text;
}

void LevelFile::accept(const std::string& text) {
    opened_ = text;
    FileWriter::deleteFile(keptPath(".level"));
    FileWriter::deleteFile(keptPath(".opened"));
}

}

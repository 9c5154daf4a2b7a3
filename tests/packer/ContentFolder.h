// A content folder for tests: written, packed and removed again.
#pragma once

#include "engine/base/Text.h"
#include "packer/Packer.h"
#include "tests/support/TestEngine.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace packer {

// The folder is named by the process id, so two objects alive at once in one process would share
// it.
class ContentFolder {
public:
    ContentFolder() { std::filesystem::remove_all(root); }
    ~ContentFolder() { std::filesystem::remove_all(root); }

    // Takes a path below content; with ../ it lands beside that, in root. Missing folders are
    // made, and an old file is replaced.
    void write(const std::string& file, std::string_view text) {
        std::filesystem::path path = root + "/content/" + file;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path) << text;
    }
    void remove(const std::string& file) { std::filesystem::remove(root + "/content/" + file); }

    // The files that it packed, or the errors; a line each.
    std::string pack() {
        // A new Packer each time, so what a second pack knows of the first comes from the disk.
        Packer packer(root + "/content", target);
        bool done = packer.run();
        auto errors = packer.problems.errors();
        EXPECT_EQ(done, errors.empty());
        for (auto& line : errors) line = engine::Text::replace(line, root + "/content/", "");
        return engine::Text::join(done ? std::vector(packer.packed.begin(), packer.packed.end()) : errors,
                                  "\n");
    }
    // Looks for parts of the text, so order doesn't matter and further errors pass unnoticed.
    void expectErrors(const std::vector<std::string>& expected) {
        std::string errors = pack();
        for (auto& error : expected)
            if (errors.find(error) == std::string::npos)
                ADD_FAILURE() << error << "\n\nisn't in\n\n" << errors;
    }

    // Points the engine at the packed files, so pack() has to come first.
    engine::Options options() const {
        auto options = engine::Options::test();
        options.content = target;
        return options;
    }

    const std::string root = testing::TempDir() + "packer_" + std::to_string(getpid());
    const std::string target = root + "/out";
};

}

/*
 * Writes a test's files below a temporary folder, runs the packer on them and gives options that
 * point to the result; the folder goes with the object.
 */
#include "tests/support/PackedContent.h"

#include <gtest/gtest.h>

namespace game {

// The process id keeps apart the tests that run at the same time in processes of their own.
PackedContent::PackedContent(Files files)
    : folder(testing::TempDir() + "content_" + std::to_string(getpid())) {
    std::filesystem::remove_all(folder);
    // Written first, so that a project.yaml among `files` replaces it.
    write("project.yaml", "scenes: []\n");
    for (auto& [file, text] : files) write(file, text);
}

PackedContent::~PackedContent() { std::filesystem::remove_all(folder); }

void PackedContent::write(const std::string& file, std::string_view text) const {
    auto path = folder / "content" / file;
    std::filesystem::create_directories(path.parent_path());
    std::ofstream(path) << text;
}

engine::Options PackedContent::pack() const {
    // canonical() follows the link to the running test, since the packer is looked for beside that
    // program.
    auto packer = std::filesystem::canonical("/proc/self/exe").replace_filename("packer");
    std::string command =
        packer.string() + " " + (folder / "content").string() + " " + packed.string() + " > /dev/null";
    EXPECT_EQ(std::system(command.c_str()), 0);
    auto options = engine::Options::test();
    options.content = packed;
    return options;
}

}

// A folder for one test, which goes when this does. Declare it before whatever writes there, such as a server.
#pragma once

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

namespace game {

class TestFolder {
public:
    explicit TestFolder(const std::string& name)
        : path(std::filesystem::path(testing::TempDir()) / (name + "-" + std::to_string(getpid()))) {}
    ~TestFolder() { std::filesystem::remove_all(path); }
    TestFolder(const TestFolder&) = delete;

    const std::filesystem::path path;
};

}

// Keeps what a later start has to know of a program that ends badly: why, where, and what it said last.
//
// It lies in a file that is mapped into memory. So nothing has to be written when something happens, and whatever ends
// the program, kill -9 included, takes nothing away. A program that was ended from outside has ended well, unless its
// main thread hung.
#pragma once

#include <filesystem>

namespace engine {

class BlackBox {
public:
    struct Record {
        std::string version;
        std::string cause;              // "Segmentation fault", "std::runtime_error: no sea"
        std::string stack;              // as Calls::names; of another build only the places
        int64_t time = 0;               // seconds since 1970
        std::vector<std::string> lines; // the last ones, oldest first
    };

    static constexpr int mostLines = 200, longestLine = 500;

    // On the main thread, which is watched from now on. If the last program with this file ended badly, its record is kept
    // as `kept` until somebody removes that.
    static void open(const std::filesystem::path& file, const std::filesystem::path& kept,
                     const std::string& version);
    static void close(); // all is well

    // Takes a while: the names of calls are looked up. Nothing when it is no record.
    static std::optional<Record> read(const std::filesystem::path& kept);

    static void addLine(std::string_view line); // from any thread

    // For who sees from another thread that the main thread stands still: until forgetHang() the record says so.
    // stackOfHang() takes a while, and is empty for a moment.
    static void noteHang();
    static std::string stackOfHang();
    static void forgetHang();
};

}

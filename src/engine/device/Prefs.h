// Small settings that outlive the program: whole numbers, numbers and texts under any key, in one name space.
//
// A value of another kind reads as the default. They are written beside the main thread, at the end of the frame in
// which save() was called, and on a clean end.
#pragma once

#include "engine/base/Value.h"

#include <filesystem>

namespace engine {

class Prefs {
public:
    enum class Kind { Nothing, Whole, Number, Text };

    static int getInt(const std::string& key, int fallback = 0);
    static float getFloat(const std::string& key, float fallback = 0);
    static std::string getText(const std::string& key, const std::string& fallback = "");
    static void setInt(const std::string& key, int value);
    static void setFloat(const std::string& key, float value);
    static void setText(const std::string& key, const std::string& value);

    static bool has(const std::string& key) { return kind(key) != Kind::Nothing; }
    static Kind kind(const std::string& key);
    static void remove(const std::string& key);
    static void removeAll();
    static void removeAllBut(const std::set<std::string>& keys);
    static void save();
    // On the disk when it returns. With `isLast` nothing that changes later is written until the program's next start.
    static void saveNow(bool isLast = false);

private:
    friend class Engine;
    static void open(std::filesystem::path file); // empty: in memory only
    static void write();                          // if save() was called
    static void close();                          // once no job runs any more
};

}

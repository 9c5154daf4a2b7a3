/*
 * Puts its own open, open64, write, fsync, rename, unlink, remove and mkdir in front of the
 * system's, so that a test can make changes below the watched folder fail. Each of these changes
 * first goes to enter(), which counts it and lets the chosen fault strike, and then to the real
 * function. On the way two records are kept: `synced` has what a file was before a change that its
 * folder hasn't synced yet, `unsyncedTexts` has the files written since their last fsync.
 * cutPower() rebuilds the folder from both and kills the process.
 */
#include "tests/support/FaultyDisk.h"

#include "engine/base/Files.h"

#include <dlfcn.h>
#include <fcntl.h>
#include <signal.h>
#include <stdarg.h>
#include <sys/stat.h>
#include <unistd.h>

namespace game {

namespace {

using Path = std::filesystem::path;

// The system's own function.
template<class Function> Function* real(const char* name) {
    // RTLD_NEXT finds the definition after the one in this program. A plain call by name would end
    // in the replacement again, without end.
    return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}

// Recursive, because enter() runs beforeCall and cutPower() while its caller holds the lock, and
// their file access comes back through open and write on the same thread.
std::recursive_mutex mutex;                        // of all below
std::string watched;                               // empty: nothing
// While it is set isWatched() says no, so this access is neither counted nor made to fail.
bool isOurs = false;                               // this class itself reads and writes
std::map<Path, std::optional<std::string>> synced; // what a power cut brings back; nothing: no such file
std::set<Path> unsyncedTexts;

// A pipe or socket gives a text such as "pipe:[123]", a failure an empty path; neither begins with
// the watched folder.
Path pathOf(int handle) {
    std::error_code error;
    return std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(handle), error);
}

// Compares texts, so a path has to be spelled as the folder was in watch(); a relative one doesn't
// match an absolute folder.
bool isWatched(const Path& path) { return !watched.empty() && !isOurs && path.string().starts_with(watched); }

void remember(const Path& path) {
    // The oldest state since the last sync of the folder counts; a later one must not replace it.
    if (synced.contains(path)) return;
    isOurs = true;
    synced[path] = engine::Files::read(path);
    isOurs = false;
}

// Before each call that changes something. The error that it ends with, or 0.
int enter() {
    ++FaultyDisk::calls;
    if (FaultyDisk::beforeCall) {
        isOurs = true;
        FaultyDisk::beforeCall();
        isOurs = false;
    }
    // With callsLeft = 2 two calls return 0 here and the third meets the fault. Without a fault
    // callsLeft isn't touched.
    if (FaultyDisk::then == FaultyDisk::Fault::None || FaultyDisk::callsLeft-- > 0) return 0;
    // Takes back the step to -1, so every later call fails too until the test changes something.
    FaultyDisk::callsLeft = 0;
    switch (FaultyDisk::then) {
    case FaultyDisk::Fault::Full:
        return ENOSPC;
    case FaultyDisk::Fault::ReadOnly:
        return EROFS;
    case FaultyDisk::Fault::Kill:
        ::raise(SIGKILL);
        return 0;
    case FaultyDisk::Fault::PowerCut:
        FaultyDisk::cutPower();
    default:
        return 0;
    }
}

int fail(int error) {
    errno = error;
    return -1;
}

// Shared by open and open64. Opening without O_CREAT or O_TRUNC changes nothing and isn't counted.
// A full disk still lets a file be opened; only write, fsync and mkdir report that error.
int openFile(const char* name, const char* path, int flags, mode_t mode) {
    std::lock_guard lock(mutex);
    bool isChange = flags & (O_CREAT | O_TRUNC);
    if (isChange && isWatched(path)) {
        int error = enter();
        if (error == EROFS) return fail(error);
        // Has to come before the real call, which may empty the file.
        remember(path);
        unsyncedTexts.insert(path);
    }
    return real<int(const char*, int, mode_t)>(name)(path, flags, mode);
}

}

// An empty folder ends the watching. The fault, callsLeft and beforeCall stay as they were.
void FaultyDisk::watch(const Path& folder) {
    std::lock_guard lock(mutex);
    watched = folder.string();
    synced.clear();
    unsyncedTexts.clear();
    calls = 0;
}

void FaultyDisk::cutPower() {
    std::lock_guard lock(mutex);
    isOurs = true;
    // A file whose folder entry is settled but whose text isn't keeps half of it: of 10 bytes 5
    // stay. The text is read before the stream empties the file.
    for (auto& path : unsyncedTexts) {
        auto text = engine::Files::read(path);
        if (text && !synced.contains(path)) std::ofstream(path) << text->substr(0, text->size() / 2);
    }
    // What was remembered wins over the half texts: old files get their text back, and new ones
    // disappear.
    for (auto& [path, text] : synced) {
        std::error_code ignored;
        if (text)
            std::ofstream(path, std::ios::binary) << *text;
        else
            std::filesystem::remove(path, ignored);
    }
    ::raise(SIGKILL);
    std::abort();
}

}

// These take the place of the system's functions in the whole program.
using namespace game;

extern "C" {

int open(const char* path, int flags, ...) {
    va_list rest;
    va_start(rest, flags);
    // The mode is passed only along with O_CREAT; without it there is no argument to read.
    mode_t mode = flags & O_CREAT ? va_arg(rest, mode_t) : 0;
    va_end(rest);
    return openFile("open", path, flags, mode);
}

int open64(const char* path, int flags, ...) {
    va_list rest;
    va_start(rest, flags);
    mode_t mode = flags & O_CREAT ? va_arg(rest, mode_t) : 0;
    va_end(rest);
    return openFile("open64", path, flags, mode);
}

ssize_t write(int handle, const void* data, size_t size) {
    static auto* call = real<ssize_t(int, const void*, size_t)>("write");
    if (watched.empty()) return call(handle, data, size);
    std::lock_guard lock(mutex);
    if (Path path = pathOf(handle); isWatched(path)) {
        if (int error = enter()) return fail(error);
        unsyncedTexts.insert(path);
    }
    return call(handle, data, size);
}

int fsync(int handle) {
    static auto* call = real<int(int)>("fsync");
    std::lock_guard lock(mutex);
    if (Path path = pathOf(handle); isWatched(path)) {
        if (int error = enter()) return fail(error);
        // Syncing a folder makes the names directly in it final, so their old state is dropped.
        // Syncing a file settles only its text: a new file still disappears in a power cut until
        // its folder is synced.
        if (std::filesystem::is_directory(path))
            std::erase_if(synced, [&](auto& entry) { return entry.first.parent_path() == path; });
        else
            unsyncedTexts.erase(path);
    }
    return call(handle);
}

int rename(const char* from, const char* to) {
    static auto* call = real<int(const char*, const char*)>("rename");
    std::lock_guard lock(mutex);
    if (isWatched(to)) {
        if (int error = enter(); error == EROFS) return fail(error);
        // Both names change. A cut before the folder is synced brings back the old name and the
        // former text of the new one.
        remember(from);
        remember(to);
        // A text that wasn't synced remains so under its new name.
        if (unsyncedTexts.erase(from)) unsyncedTexts.insert(to);
    }
    return call(from, to);
}

int unlink(const char* path) {
    static auto* call = real<int(const char*)>("unlink");
    std::lock_guard lock(mutex);
    if (isWatched(path)) {
        if (int error = enter(); error == EROFS) return fail(error);
        remember(path);
    }
    return call(path);
}

int remove(const char* path) {
    std::error_code error;
    // A file goes through unlink above and is counted there; a folder goes to rmdir, which isn't
    // replaced here.
    return std::filesystem::is_directory(path, error) ? rmdir(path) : unlink(path);
}

int mkdir(const char* path, mode_t mode) {
    static auto* call = real<int(const char*, mode_t)>("mkdir");
    std::lock_guard lock(mutex);
    if (isWatched(path))
        if (int error = enter()) return fail(error);
    return call(path, mode);
}
}

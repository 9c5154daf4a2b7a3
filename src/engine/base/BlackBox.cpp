/*
 * Keeps the last lines of a run and the cause of its end in a file mapped into memory, so that
 * they outlive a crash. open() sets aside the file of a run that crashed or hung, maps a fresh one
 * and installs the signal handlers once. These put cause, time and call addresses into the box
 * that `memory` points to, while close() marks it as ended well. read() turns a kept file into a
 * record, with the addresses as offsets in their modules or as names. As long as `memory` is null,
 * new lines are dropped.
 */
#include "engine/base/BlackBox.h"

#include "engine/base/Calls.h"
#include "engine/base/Files.h"
#include "engine/base/PrivateTexts.h"
#include "engine/base/TypeName.h"

#include <fcntl.h>
#include <link.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

namespace {

enum class State { Running, Well, Hanging, Crashed };

// A part of the program, so that the next one, which lies elsewhere in memory, finds the names of calls.
struct LoadedModule {
    char name[32];
    uintptr_t from, to;
    int64_t built; // the time of its file
};

// The file is this struct byte for byte, so it holds arrays and no pointers: those would mean
// nothing to the next run.
struct Memory {
    uint32_t size; // another build may lay it out differently
    std::atomic<State> state;
    char version[32], cause[1000];
    int64_t time;
    LoadedModule modules[8];
    uintptr_t calls[32];
    int callCount;
    uint64_t lineCount;
    char lines[BlackBox::mostLines][BlackBox::longestLine];
};

std::mutex mutex; // of the lines and of opening and closing; a signal doesn't wait for it
// Atomic because the handlers read it without the lock.
std::atomic<Memory*> memory = nullptr;
pthread_t mainThread;

// Cuts the text to leave room for the final zero. It allocates nothing, so handlers may use it.
template<size_t size> void put(char (&place)[size], std::string_view text) {
    text = text.substr(0, size - 1);
    *std::copy(text.begin(), text.end(), place) = 0;
}

// Stops at the end of the array even if no zero is there, since the contents may come from a file.
template<size_t size> std::string get(const char (&place)[size]) { return {place, strnlen(place, size)}; }

// Those that lie beside the program: ours.
void findModules(LoadedModule (&modules)[8]) {
    struct Search {
        std::span<LoadedModule> modules;
        std::filesystem::path program;
    } search{modules, std::filesystem::read_symlink("/proc/self/exe")};
    auto add = [](dl_phdr_info* info, size_t, void* data) {
        auto& [modules, program] = *static_cast<Search*>(data);
        // The program itself is listed with an empty name, so its path stands in.
        std::filesystem::path file = *info->dlpi_name ? info->dlpi_name : program;
        if (file.parent_path() != program.parent_path() || modules.empty()) return 0;
        LoadedModule& module = modules[0];
        // The span shrinks with each module found; once all eight places are taken, further ones
        // are passed over.
        modules = modules.subspan(1);
        put(module.name, file.filename().string());
        module.from = info->dlpi_addr;
        // The end is that of the highest segment: one at 0x2000 with 0x500 bytes, in a module
        // loaded at 0x10000, gives 0x12500.
        for (int i = 0; i < info->dlpi_phnum; i++)
            module.to = std::max(module.to,
                                 info->dlpi_addr + info->dlpi_phdr[i].p_vaddr + info->dlpi_phdr[i].p_memsz);
        struct stat facts {};
        if (stat(file.c_str(), &facts) == 0) module.built = facts.st_mtime;
        return 0;
    };
    dl_iterate_phdr(add, &search);
}

// From here on until the end of onHang(): what runs within a signal, and may only do what is allowed there.

void takeStack(Memory& box) { box.callCount = int(Calls::find(box.calls, 2)); }

const char* nameOf(int signal) {
    switch (signal) {
    case SIGSEGV:
        return "Segmentation fault";
    case SIGBUS:
        return "Bus error";
    case SIGFPE:
        return "Arithmetic error";
    case SIGILL:
        return "Illegal instruction";
    default:
        return "Aborted";
    }
}

void onCrash(int number) {
    Memory* box = memory;
    // Only the first crash writes; a second one, in another thread or in this handler, leaves the
    // record alone.
    if (box && box->state.exchange(State::Crashed) != State::Crashed) {
        alarm(5); // should this hang, too
        // A cause that onTerminate() has written stays, or the abort that follows would replace it
        // with "Aborted".
        if (!*box->cause) put(box->cause, nameOf(number));
        box->time = time(nullptr);
        takeStack(*box);
    }
    // With the default action back in place, the repeated signal ends the process in the usual
    // way, so whoever started it sees the true reason.
    signal(number, SIG_DFL);
    raise(number); // once this function has returned
}

void onHang(int) {
    Memory* box = memory;
    if (!box || box->state != State::Running) return;
    put(box->cause, "The main thread hangs");
    box->time = time(nullptr);
    takeStack(*box);
    // Set last: stackOfHang() reads the calls only when it sees this state, and then they are
    // complete.
    box->state = State::Hanging;
}

// Notes the exception while it can still be examined. The abort then raises SIGABRT, and onCrash()
// adds time and stack.
[[noreturn]] void onTerminate() {
    Memory* box = memory;
    if (auto error = std::current_exception(); error && box) {
        try {
            std::rethrow_exception(error);
        } catch (const std::exception& e) {
            put(box->cause, PrivateTexts::remove(typeName(typeid(e)) + ": " + e.what()));
        } catch (...) {
            put(box->cause, "Something that is no std::exception was thrown");
        }
    }
    std::abort();
}

void watchSignals() {
    static char stackOfSignals[64 * 1024]; // the usual one may be full
    stack_t place{};
    place.ss_sp = stackOfSignals;
    place.ss_size = sizeof stackOfSignals;
    sigaltstack(&place, nullptr);
    for (int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT, SIGUSR2}) {
        struct sigaction action {
        }, old{};
        sigaction(signal, nullptr, &old);
        if (old.sa_handler != SIG_DFL) continue; // a tool looks after it
        action.sa_handler = signal == SIGUSR2 ? onHang : onCrash;
        // SA_RESTART matters for SIGUSR2, after which the program goes on: interrupted system
        // calls resume where they can instead of failing.
        action.sa_flags = SA_ONSTACK | SA_RESTART;
        sigaction(signal, &action, nullptr);
    }
    std::set_terminate(onTerminate);
}

// Writes each call as module and offset: 0x7f1200 in a module "game" that began at 0x7f0000
// becomes "game+1200". Calls outside the noted modules are left out. Names are looked up only if
// every module concerned is here with the same name and file time, as the offsets would otherwise
// lead to wrong functions.
std::string textOf(const Memory& box) {
    static LoadedModule present[8];
    static bool isKnown = (findModules(present), true);
    auto isPresent = [](const LoadedModule& old) {
        return isKnown && std::ranges::any_of(present, [&](const LoadedModule& now) {
                   return get(now.name) == get(old.name) && now.built == old.built;
               });
    };
    std::string places;
    bool isOfThisBuild = true;
    // The count comes from a file and may be any number.
    for (int i = 0; i < std::clamp<int>(box.callCount, 0, std::size(box.calls)); i++) {
        for (const LoadedModule& old : box.modules) {
            if (box.calls[i] < old.from || box.calls[i] >= old.to) continue;
            uintptr_t offset = box.calls[i] - old.from;
            char place[64];
            std::snprintf(place, sizeof place, "%s+%lx\n", get(old.name).c_str(), offset);
            places += place;
            isOfThisBuild = isOfThisBuild && isPresent(old);
        }
    }
    return isOfThisBuild ? Calls::names(places) : places;
}

}

void BlackBox::open(const std::filesystem::path& file, const std::filesystem::path& kept,
                    const std::string& version) {
    // Marks a box that is still open as ended well, so opening the same file again doesn't keep it
    // as a crash.
    close();
    std::error_code ignored;
    if (std::ifstream old(file, std::ios::binary); old) {
        uint32_t size = 0;
        // Remains so if the file is too short to hold a state; then it isn't kept.
        State state = State::Well;
        old.read(reinterpret_cast<char*>(&size), sizeof size);
        old.read(reinterpret_cast<char*>(&state), sizeof state);
        if (size == sizeof(Memory) && (state == State::Hanging || state == State::Crashed))
            std::filesystem::rename(file, kept, ignored);
    }
    // Empties the file, so the old one must have been renamed by now.
    int descriptor = ::open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC | O_TRUNC, 0600);
    if (descriptor < 0) return;
    // On a full disk a mapped file would end the program at the first write.
    void* place = posix_fallocate(descriptor, 0, sizeof(Memory)) == 0
                      ? mmap(nullptr, sizeof(Memory), PROT_READ | PROT_WRITE, MAP_SHARED, descriptor, 0)
                      : MAP_FAILED;
    ::close(descriptor);
    if (place == MAP_FAILED) return;
    auto* box = new (place) Memory{};
    box->size = sizeof(Memory);
    put(box->version, version);
    findModules(box->modules);
    mainThread = pthread_self();
    Calls::find(box->calls); // so that nothing is set up in a signal
    std::lock_guard lock(mutex);
    memory = box;
    // The handlers look up `memory` at each signal, so one installation serves all later boxes.
    static bool isWatched = (watchSignals(), true);
    static_cast<void>(isWatched);
}

void BlackBox::close() {
    std::lock_guard lock(mutex);
    Memory* box = memory.exchange(nullptr);
    if (!box) return;
    box->state = State::Well;
    munmap(box, sizeof(Memory));
}

std::optional<BlackBox::Record> BlackBox::read(const std::filesystem::path& kept) {
    auto bytes = Files::read(kept);
    if (!bytes || bytes->size() != sizeof(Memory)) return {};
    auto box = std::make_unique<Memory>();
    std::memcpy(static_cast<void*>(box.get()), bytes->data(), sizeof(Memory));
    if (box->size != sizeof(Memory)) return {};
    Record record{get(box->version), get(box->cause), textOf(*box), box->time, {}};
    // The lines form a ring. If mostLines were 4, then after 6 lines numbers 2 to 5 would remain,
    // in slots 2, 3, 0 and 1, and come out oldest first.
    uint64_t first = box->lineCount > mostLines ? box->lineCount - mostLines : 0;
    for (uint64_t i = first; i < box->lineCount; i++) record.lines.push_back(get(box->lines[i % mostLines]));
    return record;
}

void BlackBox::addLine(std::string_view line) {
    std::lock_guard lock(mutex);
    if (Memory* box = memory) put(box->lines[box->lineCount++ % mostLines], line);
}

void BlackBox::noteHang() {
    // The signal goes to the main thread because a handler can take only the stack of the thread
    // it runs in.
    if (memory) pthread_kill(mainThread, SIGUSR2);
}

// Empty until onHang() has run, which may be a moment after noteHang() returns.
std::string BlackBox::stackOfHang() {
    std::vector<uintptr_t> calls;
    {
        std::lock_guard lock(mutex);
        Memory* box = memory;
        if (box && box->state == State::Hanging) calls.assign(box->calls, box->calls + box->callCount);
    }
    return Calls::names(Calls::toText(calls));
}

// Clears the cause as well, since onCrash() would keep it for a later crash that has nothing to do
// with the hang.
void BlackBox::forgetHang() {
    Memory* box = memory;
    if (!box || box->state != State::Hanging) return;
    *box->cause = 0;
    box->state = State::Running;
}

}

// Does a piece of work many times, in as many processes as this one may use cores: there is one engine in a process.
//
//   auto games = Processes::run<Game>(200, [](int i) { return play(i); });
//
// `taskset -c 0-2` leaves the other cores alone.
#pragma once

#include "core/game.h"

namespace game {

class Processes {
public:
    // The answers, in order. One is absent when its process died.
    template<class Answer>
    static std::vector<std::optional<Answer>> run(int count, const std::function<Answer(int)>& work) {
        static_assert(std::is_trivially_copyable_v<Answer>, "it comes from another process");
        struct Slot {
            bool isDone;
            Answer answer;
        };
        Shared memory(sizeof(Slot) * size_t(count));
        auto* slots = static_cast<Slot*>(memory.address);
        share(count, [&](int i) {
            slots[i].answer = work(i);
            slots[i].isDone = true;
        });
        std::vector<std::optional<Answer>> answers(static_cast<size_t>(count));
        for (int i = 0; i < count; ++i)
            if (slots[i].isDone) answers[size_t(i)] = slots[i].answer;
        return answers;
    }
    static int cores();

private:
    // Memory that all of them see, filled with 0.
    struct Shared {
        explicit Shared(size_t size);
        ~Shared();
        Shared(const Shared&) = delete;
        const size_t size;
        void* const address;
    };
    static void share(int count, const std::function<void(int)>& work);
};

}

#include "tools/runs/Processes.h"

#include "engine/base/Error.h"

#include <sched.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

namespace game {

Processes::Shared::Shared(size_t size)
    : size(std::max<size_t>(1, size)),
      address(mmap(nullptr, this->size, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) {
    if (address == MAP_FAILED) throw Error("there is no memory for the answers of other processes");
}

Processes::Shared::~Shared() { munmap(address, size); }

int Processes::cores() {
    cpu_set_t set;
    return sched_getaffinity(0, sizeof set, &set) ? 1 : CPU_COUNT(&set);
}

// Whoever is free takes the next piece.
void Processes::share(int count, const std::function<void(int)>& work) {
    Shared memory(sizeof(std::atomic<int>));
    auto& next = *new (memory.address) std::atomic<int>(0);
    std::fflush(nullptr); // or each process would write it again
    std::vector<pid_t> workers;
    for (int i = std::min(count, cores()); i > 0; --i) {
        pid_t worker = fork();
        if (worker < 0) break;
        if (worker) {
            workers.push_back(worker);
            continue;
        }
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        int status = 0;
        try {
            for (int piece; (piece = next++) < count;) work(piece);
        } catch (const std::exception& error) {
            auto* ours = dynamic_cast<const Error*>(&error);
            std::fprintf(stderr, "%s\n%s", error.what(), ours ? ours->stack().c_str() : "");
            status = 1;
        }
        std::fflush(nullptr);
        _exit(status);
    }
    if (workers.empty()) throw Error("no process could be started");
    for (pid_t worker : workers) waitpid(worker, nullptr, 0);
}

}

// Parts of a test that run in processes of their own, so that they may be killed. The test itself starts no engine.
#pragma once

#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

namespace game {

enum class End { Normal, ChecksFailed, Killed };

inline int failedChecks() {
    auto* result = testing::UnitTest::GetInstance()->current_test_info()->result();
    int failed = 0;
    for (int i = 0; i < result->total_part_count(); i++) failed += result->GetTestPartResult(i).failed();
    return failed;
}

// The process ends with the job, without any clean-up.
template<class Job> pid_t beginProcess(Job job) {
    std::fflush(nullptr);
    int failedBefore = failedChecks(); // those are no fault of this one
    pid_t child = fork();
    if (child == 0) {
        try {
            job();
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what();
        }
        std::fflush(nullptr);
        std::_Exit(failedChecks() > failedBefore);
    }
    return child;
}

inline End endOf(pid_t child) {
    int status = 0;
    waitpid(child, &status, 0);
    if (!WIFEXITED(status)) return End::Killed;
    return WEXITSTATUS(status) ? End::ChecksFailed : End::Normal;
}

template<class Job> End runInProcess(Job job) { return endOf(beginProcess(std::move(job))); }

// Memory that all of them see.
template<class T> T& shared() {
    void* memory = mmap(nullptr, sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    return *new (memory) T();
}

}

#include "engine/base/Workers.h"

#include "engine/base/Guard.h"
#include "engine/base/Options.h"
#include "engine/base/Stopwatch.h"

#include <condition_variable>
#include <thread>

namespace engine {

struct Job::Stop {
    std::stop_source source;
};

void Job::cancel() {
    if (stop_) stop_->source.request_stop();
}

bool Job::keepWaiting() const { return stop_ && !stop_->source.stop_requested(); }

struct Workers::Pool {
    std::mutex mutex;
    std::condition_variable changed;
    std::deque<std::unique_ptr<Task>> waiting;
    std::vector<std::unique_ptr<Task>> finished;
    std::vector<std::stop_source> running;
    std::vector<std::thread> threads;
    std::thread::id mainThread = std::this_thread::get_id();
    bool isStopping = false;
    double secondsOnMainThread = 0;

    const std::function<void(int)>* part = nullptr; // what share() does
    int nextPart = 0, numParts = 0, runningParts = 0;
    std::condition_variable partsDone;

    void workOnParts(std::unique_lock<std::mutex>& lock) {
        while (nextPart < numParts) {
            int number = nextPart++;
            runningParts++;
            lock.unlock();
            (*part)(number);
            lock.lock();
            if (--runningParts == 0) partsDone.notify_one();
        }
    }

    void work() {
        std::unique_lock lock(mutex);
        while (true) {
            changed.wait(lock, [&] { return isStopping || nextPart < numParts || !waiting.empty(); });
            if (isStopping) return;
            workOnParts(lock);
            if (waiting.empty()) continue;
            auto task = std::move(waiting.front());
            waiting.pop_front();
            running.push_back(task->stop);
            lock.unlock();
            if (!task->stop.stop_requested()) task->work();
            lock.lock();
            std::erase(running, task->stop);
            finished.push_back(std::move(task)); // its callback ends on the main thread in any case
        }
    }
};

Workers::Pool& Workers::pool() {
    static Pool pool;
    return pool;
}

struct Workers::Posted final : Task {
    explicit Posted(Action<> action) : action(std::move(action)) {}
    void work() override {}
    void answer() override { action(); }
    Action<> action;
};

void Workers::post(Action<> action) {
    auto task = std::make_unique<Posted>(std::move(action));
    std::lock_guard lock(pool().mutex);
    if (!pool().isStopping) pool().finished.push_back(std::move(task));
}

double Workers::secondsOnMainThread() {
    std::lock_guard lock(pool().mutex);
    return pool().secondsOnMainThread;
}

bool Workers::isMainThread() { return pool().mainThread == std::this_thread::get_id(); }

Job Workers::add(std::unique_ptr<Task> task) {
    Job job(std::make_shared<Job::Stop>(task->stop));
    Pool& p = pool();
    std::unique_lock lock(p.mutex);
    if (p.threads.empty()) {
        lock.unlock();
        double begin = Stopwatch::processorTime();
        task->work();
        lock.lock();
        p.secondsOnMainThread += Stopwatch::processorTime() - begin;
        p.finished.push_back(std::move(task));
    } else {
        p.waiting.push_back(std::move(task));
        p.changed.notify_one();
    }
    return job;
}

namespace {

// Does all parts here, and answers how much sooner the usual threads would have been done.
double doAlone(int count, const std::function<void(int)>& part) {
    std::vector<double> busy(size_t(1 + Options().workers));
    for (int i = 0; i < count; i++) {
        double begin = Stopwatch::processorTime();
        part(i);
        *std::ranges::min_element(busy) += Stopwatch::processorTime() - begin;
    }
    return std::accumulate(busy.begin(), busy.end(), 0.0) - std::ranges::max(busy);
}

}

void Workers::share(int count, const std::function<void(int)>& part) {
    Pool& p = pool();
    std::unique_lock lock(p.mutex);
    if (p.threads.empty()) {
        lock.unlock();
        double saved = doAlone(count, part);
        lock.lock();
        p.secondsOnMainThread += saved;
        return;
    }
    p.part = &part;
    p.nextPart = 0;
    p.numParts = count;
    if (count > 1) p.changed.notify_all();
    p.workOnParts(lock);
    p.partsDone.wait(lock, [&] { return p.runningParts == 0; });
}

void Workers::start(int threads) {
    stop();
    Pool& p = pool();
    std::lock_guard lock(p.mutex);
    p.mainThread = std::this_thread::get_id();
    while (static_cast<int>(p.threads.size()) < threads) p.threads.emplace_back([&p] { p.work(); });
}

void Workers::deliver() {
    std::vector<std::unique_ptr<Task>> finished;
    {
        std::lock_guard lock(pool().mutex);
        finished.swap(pool().finished);
    }
    for (auto& task : finished) {
        if (task->stop.stop_requested()) continue;
        guarded([&] { task->answer(); });
        task->stop.request_stop();
    }
}

void Workers::stop() {
    Pool& p = pool();
    // Freed outside the lock: what the tasks hold may run any code.
    auto drop = [](std::vector<std::unique_ptr<Task>> tasks) {
        for (auto& task : tasks) task->stop.request_stop();
    };
    std::unique_lock lock(p.mutex);
    p.isStopping = true;
    for (auto& stop : p.running) stop.request_stop();
    auto threads = std::exchange(p.threads, {});
    auto finished = std::exchange(p.finished, {});
    lock.unlock();
    drop(std::move(finished)); // a running job may wait for what it posted
    p.changed.notify_all();
    for (auto& thread : threads) thread.join();

    lock.lock();
    auto left = std::exchange(p.finished, {});
    std::move(p.waiting.begin(), p.waiting.end(), std::back_inserter(left));
    p.waiting.clear();
    p.isStopping = false;
    lock.unlock();
    drop(std::move(left));
}

}

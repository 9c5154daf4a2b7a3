#include "engine/base/Workers.h"

#include "engine/base/Guard.h"

namespace engine {

struct Workers::Pool {
    std::mutex mutex;
    std::condition_variable changed;
    std::deque<std::unique_ptr<Task>> waiting;
    std::vector<std::unique_ptr<Task>> finished;
    std::vector<std::stop_source> running;
    std::vector<std::thread> threads;
    bool isStopping = false;

    void work() {
        std::unique_lock lock(mutex);
        while (true) {
            changed.wait(lock, [&] { return isStopping || !waiting.empty(); });
            if (isStopping) return;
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

Job Workers::add(std::unique_ptr<Task> task) {
    Job job(task->stop);
    Pool& p = pool();
    std::unique_lock lock(p.mutex);
    if (p.threads.empty()) {
        lock.unlock();
        task->work();
        lock.lock();
        p.finished.push_back(std::move(task));
    } else {
        p.waiting.push_back(std::move(task));
        p.changed.notify_one();
    }
    return job;
}

void Workers::start(int threads) {
    stop();
    Pool& p = pool();
    std::lock_guard lock(p.mutex);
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
    std::vector<std::thread> threads;
    {
        std::lock_guard lock(p.mutex);
        p.isStopping = true;
        for (auto& stop : p.running) stop.request_stop();
        threads.swap(p.threads);
    }
    p.changed.notify_all();
    for (auto& thread : threads) thread.join();

    std::vector<std::unique_ptr<Task>> dropped; // freed outside the lock: what they hold may run any code
    std::lock_guard lock(p.mutex);
    dropped.swap(p.finished);
    std::move(p.waiting.begin(), p.waiting.end(), std::back_inserter(dropped));
    p.waiting.clear();
    for (auto& task : dropped) task->stop.request_stop();
    p.isStopping = false;
}

}

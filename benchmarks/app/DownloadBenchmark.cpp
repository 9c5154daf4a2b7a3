/*
 * Writes a file of 100 MB, serves it from a Python process on this machine and downloads it with
 * the game's own operation while frames are stepped. The file's length and checksums go into the
 * descriptor that the operation gets, the server's address into its URL. A small request runs
 * before the memory is first measured, so that setting up the network doesn't count. Each frame
 * then gives its processor time and the memory above that start, and the largest of each become
 * the counters.
 */
#include "app/bundles/download/NetworkRequestDownloadOperation.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/StepletWithData.h"
#include "core/util/StringTools.h"
#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/base/Random.h"
#include "engine/base/Workers.h"

#include <benchmark/benchmark.h>
#include <signal.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace game {

namespace {

// Gives out the files of a folder from a process of its own, whose memory doesn't count here.
class FileServer {
public:
    // The child's standard output becomes the pipe, on which Python announces its port. Port 0
    // lets the system choose a free one, and -u keeps the line from waiting in a buffer.
    explicit FileServer(const std::filesystem::path& folder) {
        int ends[2];
        if (pipe(ends) != 0) throw std::runtime_error("no pipe");
        process_ = fork();
        if (process_ == 0) {
            dup2(ends[1], STDOUT_FILENO);
            execlp("python3", "python3", "-u", "-m", "http.server", "--bind", "127.0.0.1", "-d",
                   folder.c_str(), "0", nullptr);
            // Reached only if execlp fails. It ends the child without running the exit handlers
            // that fork copied from the parent.
            std::_Exit(1);
        }
        char line[200] = {}; // "Serving HTTP on 127.0.0.1 port 40000 (http://…"
        if (read(ends[0], line, sizeof line - 1) <= 0) throw std::runtime_error("no server");
        // The searched words are five characters long, so for port 40000 atoi starts at the 4 and
        // stops at the blank after the number.
        url = "http://127.0.0.1:" + std::to_string(std::atoi(std::strstr(line, "port ") + 5));
    }
    ~FileServer() {
        kill(process_, SIGKILL);
        waitpid(process_, nullptr, 0);
    }

    std::string url;

private:
    pid_t process_;
};

// statm counts in pages, and its second number is what is resident: 25,000 pages of 4,096 bytes
// give 102.4.
double memoryInMb() {
    size_t all = 0, inUse = 0;
    std::ifstream("/proc/self/statm") >> all >> inUse;
    return double(inUse) * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

double mainThreadMs() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

// What a download costs each frame of the game, and how much memory in all.
void download100MB(benchmark::State& state) {
    BundleDescr descr;
    descr.bundleName = "large";
    auto folder = std::filesystem::temp_directory_path() / ("download" + std::to_string(getpid()));
    {
        // The block around this frees the 100 MB before the memory is first measured.
        std::string file(100'000'000, ' ');
        Random random(1);
        for (char& c : file) c = char(random.range(0, 256));
        std::span bytes(reinterpret_cast<const uint8_t*>(file.data()), file.size());
        Crc32 crc;
        crc.update(bytes);
        descr.length = int64_t(file.size());
        descr.crc = StringTools::byteToHex(crc.getHash());
        descr.sha256 = Sha256::of(file);
        Files::replace(folder / "large", file);
    }
    FileServer server(folder);
    Options options = Options::test();
    options.network = true;
    Engine engine(options);
    Workers::start(2);
    WebRequest first = Web::get(server.url); // the network is set up with it
    for (first.send(); !first.done();) engine.step(1 / 60.0);
    double slowest = 0, before = memoryInMb(), most = 0;
    for (auto _ : state) {
        auto operation = std::make_shared<NetworkRequestDownloadOperation>(descr, server.url + "/large");
        StepletWithData loading(*StepletRunner::immortalInstance(), operation->execute());
        while (loading.steplet().isRunning()) {
            double begin = mainThreadMs();
            engine.step(1 / 60.0);
            slowest = std::max(slowest, mainThreadMs() - begin);
            most = std::max(most, memoryInMb() - before);
            // Gives the transfer real time between frames. The sleep comes after both
            // measurements, and a clock of processor time wouldn't count it anyway.
            std::this_thread::sleep_for(std::chrono::milliseconds(15));
        }
        if (loading.result() != Value(true)) state.SkipWithError("the download has failed");
    }
    std::filesystem::remove_all(folder);
    state.counters["slowest_frame_ms"] = slowest;
    state.counters["memory_MB"] = most;
    ComponentProvider::clear();
}
BENCHMARK(download100MB)->Iterations(1)->Unit(benchmark::kMillisecond);

}

}

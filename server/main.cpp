/*
 * Turns the command line into host options, chooses where the region's directory lives, and runs
 * the host until a signal ends it. Without a Redis the directory is this process's own, with the
 * numbers in a file; with one it is shared. A wrong command line ends with 2, a file, directory or
 * port that can't be used with 1. The log and the directory are handed to the host by reference,
 * so they are declared before it and outlive it.
 */
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <stdexcept>

#include "server/host.h"
#include "server/sharedDirectory.h"

namespace {

constexpr char usage[] = R"(Hosts the online service, so that players on other machines meet.

    --port NUMBER       where games reach it (26800)
    --region CODE       as players see it: eu, us, asia ... (local)
    --settings FILE     a JSON object that games read from afar, for instance {"mpenabled": false}
    --numbers FILE      keeps whose each player's number is, also when the service starts anew
                        (hubcap-heat/numbers under $XDG_DATA_HOME, or ~/.local/share)
    --redis ADDRESS     of a Redis that the hosts of this region share: then their players meet
    --address ADDRESS   of this host, as games reach it; with a Redis it has to be given
)";

// An XDG_DATA_HOME that is unset or empty falls back to .local/share under HOME, or under the
// working directory if there is no HOME either.
std::string ownFile() {
    const char *data = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
    const auto folder =
        (data && *data ? std::filesystem::path(data) : std::filesystem::path(home ? home : ".") / ".local/share") /
        "hubcap-heat";
    std::error_code ignored;  // whoever opens the file tells of it
    std::filesystem::create_directories(folder, ignored);
    return folder / "numbers";
}

// The signal handler does no more than set this flag, of a type that a handler may write; the main
// loop reads it between two steps.
volatile std::sig_atomic_t shallStop = 0;

}  // namespace

int main(int count, char** words) {
    // The keys are all the options that exist; an empty value means that the option wasn't given.
    std::map<std::string, std::string> given = {{"--port", ""},    {"--region", ""}, {"--settings", ""},
                                                {"--numbers", ""}, {"--redis", ""},  {"--address", ""}};
    for (int i = 1; i < count; i += 2) {
        const auto option = given.find(words[i]);
        // Options come in pairs, so a name without a value, as in "--port 27000 --region", ends
        // here like an unknown one. Given twice, the later value counts.
        if (option == given.end() || i + 1 == count) return std::fputs(usage, stderr), 2;
        option->second = words[i + 1];
    }

    server::HostOptions options;
    if (!given["--port"].empty()) {
        // Text without a number becomes 0 and is refused with the rest.
        const long port = std::atol(given["--port"].c_str());
        if (port < 1 || port > 65535) return std::fputs("A port is 1 to 65535\n", stderr), 2;
        options.port = static_cast<int>(port);
    }
    if (!given["--region"].empty()) options.service.region = given["--region"];
    if (!given["--settings"].empty()) {
        std::ifstream file(given["--settings"]);
        // On Linux a directory can be opened like a file, so it is asked for separately.
        if (!file || std::filesystem::is_directory(given["--settings"]))
            return std::fprintf(stderr, "%s can't be read\n", given["--settings"].c_str()), 1;
        options.service.settings.assign(std::istreambuf_iterator<char>(file), {});
        if (options.service.settings.ends_with('\n')) options.service.settings.pop_back();  // an editor's
        // Measured after the line end has been taken off; a longer block is more than a
        // MessageReader takes.
        if (constexpr size_t most = platform::MessageReader::longestBlock; options.service.settings.size() > most)
            return std::fprintf(stderr, "%s is longer than %zu bytes\n", given["--settings"].c_str(), most), 1;
    }

    options.service.address = given["--address"];
    const std::string redis = given["--redis"];
    // Other hosts send players here by this address, so a shared region can't do without it.
    if (!redis.empty() && options.service.address.empty()) return std::fputs(usage, stderr), 2;

    platform::Log log;
    std::unique_ptr<server::Directory> directory;
    try {
        if (redis.empty())
            directory =
                std::make_unique<server::Directory>(given["--numbers"].empty() ? ownFile() : given["--numbers"]);
        else
            directory = std::make_unique<server::SharedDirectory>(redis, options.service.region, log);
    } catch (const std::runtime_error& fault) {
        return std::fprintf(stderr, "%s\n", fault.what()), 1;
    }
    server::Host host(options, *directory, log);
    if (!host.stands()) return std::fprintf(stderr, "Port %d is taken\n", options.port), 1;
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { shallStop = 1; });
    // The usual port is left out of the hint; 27000 would be shown as ":27000".
    const std::string port = host.port() == platform::wire::defaultPort ? "" : ":" + std::to_string(host.port());
    std::printf("Hosting region \"%s\". Players start ./play ADDRESS%s, with this machine's address.\n",
                options.service.region.c_str(), port.c_str());
    // Output to a pipe or file is buffered, and without this the line could stay unseen while the
    // service runs.
    std::fflush(stdout);
    while (!shallStop) host.step();
}

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <iterator>
#include <map>

#include "server/host.h"
#include "server/sharedDirectory.h"

namespace {

constexpr char usage[] = R"(Hosts the online service, so that players on other machines meet.

    --port NUMBER       where games reach it (26800)
    --region CODE       as players see it: eu, us, asia ... (local)
    --settings FILE     a JSON object that games read from afar, for instance {"mpenabled": false}
    --redis ADDRESS     of a Redis that the hosts of this region share: then their players meet
    --address ADDRESS   of this host, as games reach it; with a Redis it has to be given
)";

volatile std::sig_atomic_t shallStop = 0;

}  // namespace

int main(int count, char** words) {
    std::map<std::string, std::string> given = {
        {"--port", ""}, {"--region", ""}, {"--settings", ""}, {"--redis", ""}, {"--address", ""}};
    for (int i = 1; i < count; i += 2) {
        const auto option = given.find(words[i]);
        if (option == given.end() || i + 1 == count) return std::fputs(usage, stderr), 2;
        option->second = words[i + 1];
    }

    server::HostOptions options;
    if (!given["--port"].empty()) options.port = std::atoi(given["--port"].c_str());
    if (!given["--region"].empty()) options.service.region = given["--region"];
    if (!given["--settings"].empty()) {
        std::ifstream file(given["--settings"]);
        if (!file) return std::fprintf(stderr, "%s can't be read\n", given["--settings"].c_str()), 1;
        options.service.settings.assign(std::istreambuf_iterator<char>(file), {});
    }

    options.service.address = given["--address"];
    const std::string redis = given["--redis"];
    if (!redis.empty() && options.service.address.empty()) return std::fputs(usage, stderr), 2;

    platform::Log log;
    const auto directory = redis.empty()
                               ? std::make_unique<server::Directory>()
                               : std::make_unique<server::SharedDirectory>(redis, options.service.region, log);
    server::Host host(options, *directory, log);
    if (!host.stands()) return std::fprintf(stderr, "Port %d is taken\n", options.port), 1;
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { shallStop = 1; });
    std::printf("Hosting region \"%s\" at port %d. Games reach it with ./play and this machine's address.\n",
                options.service.region.c_str(), host.port());
    std::fflush(stdout);
    while (!shallStop) host.step();
}

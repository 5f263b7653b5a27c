#pragma once

#include <stdlib.h>

#include <filesystem>
#include <string>

/// A folder of a test's own, gone with it: somebody else on this machine may be running the same test.
class OwnFolder {
public:
    OwnFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "testXXXXXX").string();
        if (!mkdtemp(name.data())) throw std::filesystem::filesystem_error("no folder of its own", name, {});
        path = name;
    }
    OwnFolder(const OwnFolder&) = delete;
    ~OwnFolder() { std::filesystem::remove_all(path); }

    std::filesystem::path path;
};

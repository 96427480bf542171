#pragma once

#include <filesystem>
#include <gtest/gtest.h>
#include <string>
#include <unistd.h>

// Tests run side by side: each process writes to a folder of its own.
inline std::string ownFolder() {
    const std::string folder = testing::TempDir() + "test_" + std::to_string(::getpid()) + "/";
    std::filesystem::create_directories(folder);
    return folder;
}

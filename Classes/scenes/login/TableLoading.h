#pragma once

#include <string>

// Reads the tables on a worker, once for the whole run, while a screen shows how far it is.
struct TableLoading {
    static void start();  // while one runs, it goes on
    static void addRes(const std::string& sheet);  // "plist/<sheet>.plist" comes with them; nothing calls this
    static bool isDone();
    static int percent();
};

#pragma once

// Reads the tables on a worker, once for the whole run, while a screen shows how far it is.
struct TableLoading {
    static void start();  // while one runs, it goes on
    static bool isDone();
    static int percent();
};

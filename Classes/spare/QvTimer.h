#pragma once

#include "engine/object.h"

#include <vector>

// Calls by number, for code that has no object of its own. All others use Object::after() and every().
class QvTimer : public engine::Object {
public:
    static QvTimer* Instance();
    int SetTimeout(engine::Call<void()> callback, float seconds);   // once
    int SetInterval(engine::Call<void()> callback, float seconds);  // in every frame, once these seconds have passed
    bool StopTimer(int id);                                         // false: it has ended, or never was
    QvTimer();

private:
    struct Item {
        int id;
        engine::Call<void()> callback;
        float left;
        bool once;
    };
    int add(engine::Call<void()> callback, float seconds, bool once);
    void update(float seconds);
    std::vector<Item> m_items;
    int m_lastId = 0;
};

/*
 * Keeps numbered calls in one list and counts their seconds down frame by frame. A call made once
 * leaves the list as it runs, a repeated one stays until StopTimer().
 */
#include "spare/QvTimer.h"

#include <algorithm>

QvTimer* QvTimer::Instance() {
    // The hold is not deleted, so the timer is still there while statics are destroyed at exit.
    static auto& one = *new engine::Hold<QvTimer>(engine::make<QvTimer>());
    return one;
}
QvTimer::QvTimer() { every(0, &QvTimer::update); }

int QvTimer::SetTimeout(engine::Call<void()> callback, float seconds) { return add(std::move(callback), seconds, true); }
int QvTimer::SetInterval(engine::Call<void()> callback, float seconds) { return add(std::move(callback), seconds, false); }
int QvTimer::add(engine::Call<void()> callback, float seconds, bool once) {
    m_items.push_back({++m_lastId, std::move(callback), seconds, once});
    return m_lastId;
}
bool QvTimer::StopTimer(int id) {
    return std::erase_if(m_items, [=](const Item& item) { return item.id == id; }) > 0;
}

// What a call sets has its first turn in the next frame; what it stops is not called any more.
void QvTimer::update(float seconds) {
    // Ids are collected first, because a callback may add or stop items and so move the list.
    std::vector<int> due;
    for (Item& item : m_items)
        if ((item.left -= seconds) <= 0) due.push_back(item.id);
    for (const int id : due) {
        const auto item = std::ranges::find(m_items, id, &Item::id);
        if (item == m_items.end()) continue;
        // A copy, as the callback may erase its own item.
        const auto callback = item->callback;
        if (item->once) m_items.erase(item);
        callback();
    }
}

/*
 * Holds battle state in one shared object that other code sets and reads through plain accessors.
 * Nothing is checked or worked out here: a value stays as set until the next setter, init() or a
 * new instance.
 */
#pragma once

#include "engine/object.h"

#include <vector>

// The battle that the player is in, how far the player has come in each kind, and what the last victory brought. The values
// at creation are examples.
class WarNetDataManger : public engine::Object {
public:
    static WarNetDataManger* sharedWarNetDataManger() {
        // Made at the first call, and again at the first one after destroyInstance(). The new
        // object starts from the values at creation, so pointers from before must not be kept.
        if (!instance()) instance() = engine::make<WarNetDataManger>();
        return instance();
    }
    static void destroyInstance() { instance() = {}; }
    bool init() {  // the same values again; the goods are added once more
        // A second object supplies the starting values, so they are written down once, at the
        // members.
        const WarNetDataManger fresh;
        m_isWaring = fresh.m_isWaring;
        m_nowWarId = fresh.m_nowWarId;
        m_nowWarType = fresh.m_nowWarType;
        m_storyWarId = fresh.m_storyWarId;
        m_eliteWarId = fresh.m_eliteWarId;
        m_activityWarId = fresh.m_activityWarId;
        m_winGold = fresh.m_winGold;
        m_winExp = fresh.m_winExp;
        // The other values are replaced, but this list grows: three goods at creation are six
        // after one init().
        m_winGoods.insert(m_winGoods.end(), fresh.m_winGoods.begin(), fresh.m_winGoods.end());
        return true;
    }

    void setIsWaring(bool on) { m_isWaring = on; }
    bool isWaring() const { return m_isWaring; }
    void setNowWarID(int id) { m_nowWarId = id; }
    int getNowWarID() const { return m_nowWarId; }
    void setNowWarType(int type) { m_nowWarType = type; }
    int getNowWarType() const { return m_nowWarType; }
    void setUserWarJQID(int id) { m_storyWarId = id; }
    int getUserWarJQID() const { return m_storyWarId; }
    void setUserWarJYID(int id) { m_eliteWarId = id; }
    int getUserWarJYID() const { return m_eliteWarId; }
    void setUserWarHDID(int id) { m_activityWarId = id; }
    int getUserWarHDID() const { return m_activityWarId; }
    // Replaces the whole list, unlike init().
    void setWarWinGood(const std::vector<int>& items) { m_winGoods = items; }
    // Gives a copy, so changing it leaves the stored goods as they are.
    std::vector<int> getWarWinGood() const { return m_winGoods; }
    void setWarWinGold(int gold) { m_winGold = gold; }
    int getWarWinGold() const { return m_winGold; }
    void setWarWinExp(int experience) { m_winExp = experience; }
    int getWarWinExp() const { return m_winExp; }

private:
    static engine::Hold<WarNetDataManger>& instance() {
        // Built at first use, and one for the whole program although it stands in a header.
        static engine::Hold<WarNetDataManger> one;
        return one;
    }
    bool m_isWaring = false;
    int m_nowWarId = 400101, m_nowWarType = 1;
    int m_storyWarId = 400101, m_eliteWarId = 400201, m_activityWarId = 0;
    std::vector<int> m_winGoods{100001, 100002, 300001};
    int m_winGold = 1250, m_winExp = 95;
};

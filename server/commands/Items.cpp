// Items and equipment: the bag, strengthening, advancing, combining, selling.
#include "server/Commands.h"

#include <algorithm>

namespace server {

namespace {

// Serves the requests on a player's bag and equipment. The functions that change something open a
// Holdings over the account, test the request, move goods and gold, and answer with a BuItem
// naming the gold moved, the balance left and the entries concerned. Stacked items are mere counts
// by item number, while a piece of equipment is a record with its own id, kind, level and wearer.
// loadItems only reads, and sends both sorts in one list.
Cmd::ItemList loadItems(Turn& turn) {
    Cmd::ItemList reply;
    for (const auto& [item, count] : turn.see().items()) {
        Cmd::Item& one = *reply.add_list();
        one.set_id(item);
        one.set_tid(item);
        one.set_num(count);
        one.set_level(1);
    }
    for (const Piece& piece : turn.see().pieces()) Holdings::show(piece, reply.mutable_list(), piece.wearer());
    return reply;
}

// Reads the balance at the moment of the call, so callers must pay or earn first. The amount is
// reported without a sign, whether it was spent or earned.
Cmd::BuItem paid(const Holdings& own, int gold) {
    Cmd::BuItem reply;
    reply.set_id(Gold);
    reply.set_num(gold);
    reply.set_final(own.balance(Gold));
    return reply;
}

Cmd::BuItem strengthen(Turn& turn, const Cmd::IntensifyItem_Request& wanted) {
    Holdings own(turn.me());
    Piece& piece = own.piece(wanted.tid());
    // The lower of two limits holds, the piece's own and that of the player's level. With limits
    // 60 and 40 and a piece at 35, type 1 aims at 40 and counts five levels; another type aims at
    // 36 and counts one.
    const int top = std::min(tables().getConfigtab_equipbase_sysDataST(piece.tid()).equip_strength_level_max,
                             own.level().equip_strength_limit);
    require(piece.level() < top, NotYetOpen);
    const bool toTop = wanted.type() == 1;
    const int target = toTop ? top : piece.level() + 1;
    const int gold = toTop ? rules::strengthenGold(piece.level(), target) : rules::strengthenGold(piece.level());
    own.pay(Gold, gold);
    // Has to come before set_level, since the difference is taken from the old level.
    own.count(rules::EquipmentStrengthened, target - piece.level());
    piece.set_level(target);
    Cmd::BuItem reply = paid(own, gold);
    Holdings::show(piece, reply.mutable_list(), piece.wearer());
    return reply;
}

Cmd::BuItem advance(Turn& turn, int id) {
    Holdings own(turn.me());
    Piece& piece = own.piece(id);
    // Fetched before set_tid, so that materials and price are those of the old kind. The piece
    // keeps its id, level and wearer and only changes its kind.
    const auto row = tables().getConfigtab_equipbase_sysDataST(piece.tid());
    require(row.equip_quality <= 7 && piece.level() >= row.equip_advance_level_require && row.equip_next_id > 0, NotYetOpen);
    Items materials;
    for (const auto& [item, count] : pairsOf(row.equip_advance_material)) own.take(item, count, &materials);
    own.pay(Gold, row.equip_advance_gola_expend);
    piece.set_tid(row.equip_next_id);
    Cmd::BuItem reply = paid(own, row.equip_advance_gola_expend);
    Holdings::show(piece, reply.mutable_list(), piece.wearer());
    reply.mutable_list()->MergeFrom(materials);
    return reply;
}

Cmd::BuItem combine(Turn& turn, const Cmd::CombineItem_Request& wanted) {
    Holdings own(turn.me());
    const auto recipe = rules::recipeOf(tables().getConfigtab_item_base_sysDataST(wanted.tid()));
    require(recipe.makes > 2000 && recipe.needed > 0, Malformed);  // a hero's number is no item
    Items list;
    // Taking and giving fill the same list, so the answer covers what was used up as well as what
    // was made.
    own.take(wanted.tid(), recipe.needed, &list);
    own.pay(Gold, recipe.gold);
    own.give(recipe.makes, 1, &list);
    Cmd::BuItem reply = paid(own, recipe.gold);
    *reply.mutable_list() = list;
    return reply;
}

Cmd::BuItem sell(Turn& turn, const Cmd::SellItem_Request& wanted) {
    Account& me = turn.me();
    Holdings own(me);
    int64_t gold = 0;
    Items list;
    for (const Cmd::SimpleItem& item : wanted.list()) {
        require(item.num() >= 1, Malformed);
        // A stack with this number goes first; only without one is the number read as the id of a
        // piece.
        if (own.stack(item.tid()) > 0) {
            own.take(item.tid(), item.num(), &list, NotYours);
            // Widened before multiplying: 50000 gold times 100000 items would overflow an int.
            gold += int64_t(rules::salePrice(item.tid())) * item.num();
            continue;
        }
        const Piece piece = own.piece(item.tid());
        require(item.num() == 1, Malformed);
        require(piece.wearer() == 0, NotYetOpen);
        gold += rules::salePrice(piece.tid(), piece.level());
        Holdings::show(piece, &list, 0);
        // The entry just shown gets the count 0, because the piece is leaving the bag.
        list[list.size() - 1].set_num(0);
        auto& pieces = *me.mutable_pieces();
        pieces.erase(std::find_if(pieces.begin(), pieces.end(), [&](const Piece& one) { return one.id() == piece.id(); }));
    }
    // Below the largest int (2147483647), so the casts that follow lose nothing.
    require(gold <= 2'000'000'000, Malformed);
    own.earn(Gold, int(gold));
    Cmd::BuItem reply = paid(own, int(gold));
    *reply.mutable_list() = list;
    return reply;
}

}  // namespace

const std::vector<Command> itemCommands = {
    {CP_LOAD_ITEM, run<loadItems>}, {CP_INTENSIFY_ITEM, run<strengthen>}, {CP_QUALITY_ITEM, run<advance>},
    {CP_COMBINE_ITEM, run<combine>}, {CP_SELL_ITEM, run<sell>},
};

}  // namespace server

/*
 * Applies a server reply to the account without any screen taking part. The command picks the
 * message type and the account method, and read() parses the body, runs that method and then
 * announces the change. Commands not listed fall through the switch and do nothing.
 */
#include "net/client_protocol.h"
#include "net/QvGlobalReciveData.h"
#include "state/ObjectMassageManger.h"
#include "state/Shorthand.h"

using namespace client_protocol;

namespace {

template <class Message, class Take> void read(const std::string& body, Take take) {
    Message reply;
    // A body that cannot be parsed is logged and dropped whole: the account stays untouched and
    // nothing is announced.
    if (!reply.ParseFromString(body)) return log("a late reply cannot be read: %d bytes", body.size());
    take(reply);
    // Announced after take(), so that listeners find the new values.
    ObjectMassageManger::userDataChange();
}

}  // namespace

void takeLateReply(const std::string& body, int cmd) {
    switch (cmd) {
    case CP_COMBINE_HERO: case CP_STAR_HERO: case CP_QUALITY_HERO: case CP_SKILL_HERO:
        return read<Cmd::BuHero>(body, [](const auto& hero) { account().updataHeroFromNet(hero); });
    case CP_TRAIN_HERO:
        // Mind the spelling: updateHeroFromNet takes the training reply, updataHeroFromNet above
        // takes a BuHero.
        return read<Cmd::TrainHero_Response>(body, [](const auto& hero) { account().updateHeroFromNet(hero); });
    case CP_INTENSIFY_ITEM: case CP_QUALITY_ITEM:
        return read<Cmd::BuItem>(body, [](const auto& pieces) { account().equipStreng(pieces, true); });
    case CP_COMBINE_ITEM: case CP_SELL_ITEM: case CP_BUY_MARKET:
        return read<Cmd::BuItem>(body, [](const auto& items) { account().addToolFromNet(items); });
    case CP_ADORN_HERO: case CP_TAKE_EMAIL: case CP_TAKE_LIVENESS: case CP_TAKE_ACHIEVEMENT:
        return read<Cmd::ItemList>(body, [](const auto& items) { account().addItemList(items, true); });
    case CP_TAKE_TASK:
        return read<Cmd::TaskTask_Response>(body, [](const auto& reward) { account().addTaskReward(reward); });
    case CP_REFRESH_MARKET:
        return read<Cmd::RefeshMarket_Response>(body, [](const auto& paid) {
            // The reply itself names the currency that paid.
            account().checkMoney(paid.type(), 0, paid.final(), false);
        });
    case CP_RESET_ARENA: case CP_RESET_PATA: case CP_RESET_WORLDBOSS: case CP_RESET_DEVIL:
        // Only the diamond balance is taken over; the counts in the reply are not stored here.
        return read<Cmd::ResetArena_Response>(body, [](const auto& paid) { account().setUserGem(paid.finaltoken()); });
    case CP_GOLD_ALCHEMY:
        return read<Cmd::GoldAlchemy_Response>(body, [](const auto& made) {
            account().setUserGold(made.finalgold());
            account().setUserGem(made.finaltoken());
            account().m_alchemyCount = made.alchemy();
        });
    case CP_SIGN:
        return read<Cmd::Sign_Response>(body, [](const auto& reward) {
            account().AddSignResponse(reward);
            // The reward is added in either case, but only state 1 marks the day as signed, which
            // makes isSign() answer no.
            if (reward.state() != 1) return;
            account().m_signState = 1;
            account().m_signedDays = reward.index();
        });
    case CP_TAVERN_ITEM:
        return read<Cmd::TavernItem_Response>(body, [](const auto& drawn) {
            account().addTavernResponse(drawn);
            // The extra items arrive as a bare list and are wrapped in an ItemList, the form
            // addItemList takes.
            Cmd::ItemList extra;
            *extra.mutable_list() = drawn.extra();
            account().addItemList(extra, true);
        });
    }
}

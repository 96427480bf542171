/*
 * Puts a letter into an account's mailbox, with the gifts attached as pairs of item and count.
 */
#include "server/Mail.h"

namespace server {

void sendMail(Account& account, const std::string& title, const std::string& text, const std::vector<rules::Pair>& gifts) {
    Mail& mail = *account.add_mails();
    account.set_next_mail(account.next_mail() + 1);
    // Reads the counter after raising it: from 0, the first id is "1".
    mail.set_id(std::to_string(account.next_mail()));
    mail.set_from("晨光谷");
    mail.set_title(title);
    mail.set_text(text);
    mail.set_time(Turn::now());
    for (const auto& [item, count] : gifts) {
        auto& one = *mail.add_attached();
        one.set_tid(item);
        one.set_count(count);
    }
}

}  // namespace server

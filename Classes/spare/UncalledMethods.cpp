// Methods of classes in use that nothing in the game calls.
#include "app/QvCommon.h"
#include "app/TableTypeUtil.h"
#include "app/TimeUtil.h"
#include "config/LocalDataManger.h"
#include "engine/clock.h"
#include "engine/files.h"
#include "engine/stage.h"
#include "engine/words.h"
#include "net/EngineIO.h"
#include "net/HttpManager.h"
#include "net/Packet.h"

// --- QvCommon

bool QvCommon::isGBKCode(const std::string& text) {
    if (text.size() < 2) return false;
    const auto first = static_cast<unsigned char>(text[0]), second = static_cast<unsigned char>(text[1]);
    return first >= 0x81 && first <= 0xfe && second >= 0x40 && second <= 0xfe;
}

int QvCommon::isutf8(const char* bytes, unsigned count) {
    for (int length = 7; length >= 2; --length) {
        const int lead = 0xff << (8 - length) & 0xff;
        if (unsigned(length) <= count && (bytes[0] & lead) == lead) return length;
    }
    return 0;
}

void QvCommon::ShowLoadingResUi(Node*) {
    auto& picture = make<Image>("bg_jjc0.png");
    Stage::add(picture);
}

void QvCommon::PrintTextureCacheInfo(Node* node) {
    if (node) node->run([](Node& it) { log("%s", "[ QvCommon::PrintTextureCacheInfo :" + it.name + " ]:"); });
}

// --- TimeUtil

static void logDate(const std::string& clock, const Date& date) {
    const std::pair<const char*, int> fields[] = {{"year", date.year}, {"mon", date.month}, {"mday", date.day}, {"wday", date.weekday},
                                                  {"hour", date.hour}, {"min", date.minute}, {"sec", date.second}};
    for (const auto& [name, value] : fields) log("%s%s = %d", clock, name, value);
}

std::string TimeUtil::getlocalTime() {
    logDate("", Clock::local(Clock::seconds()));
    return "";
}

int64_t TimeUtil::getServerTime() {
    const int64_t now = Clock::seconds();
    logDate("", Clock::local(now));
    logDate("gl ", Clock::utc(now));
    return now;
}

// --- TableTypeUtil

Panel* TableTypeUtil::getHeroIconFromID(int hero, int frameQuality, int star) {
    auto& panel = make<Panel>();
    if (Button* const icon = getIconBtnFromID(hero, frameQuality)) {
        icon->position = {59, 84};
        panel.add(icon);
    }
    if (star == -1) star = LocalDataManger::sharedLocalDataManger()->getConfigtab_card_attribute_sysDataST(hero).hero_star;
    if (star < 0 || star > 4) return &panel;
    for (int i = 0; i <= star; ++i) {
        auto& image = make<Image>("image_star23.png");
        image.name = "star";
        image.tag = 0;
        image.position = {float((star % 2 ? 46 : 59) + (i % 2 ? 23 : -23) * ((i + 1) / 2)), 13};
        panel.add(image);
    }
    return &panel;
}

// --- Packet and EIOClient

std::string Packet::Encode() const { return std::to_string(type) + data; }
std::string Packet::EncodeBase64Packet() const { return "b" + std::to_string(type) + base64(data); }

std::string Packet::Generate() const {
    const std::string packet = Encode();
    std::string bytes(1, '\0');
    for (const char digit : std::to_string(packet.size())) bytes += char(digit - '0');
    return bytes + '\xff' + packet;
}

std::string Packet::EncodePayload(const std::vector<Packet>& packets) {
    std::string payload;
    for (const Packet& one : packets) payload += one.Generate();
    return payload;
}

void EIOClient::Polling() { Http::get(address("http", "polling") + "&sid=" + m_sid, "Polling", {this, &EIOClient::PollResponse}); }

void EIOClient::PollResponse(const HttpReply& reply) {
    const auto packets = Packet::DecodePayload(reply.body);
    if (reply.succeeded && !packets.empty() && m_delegate) m_delegate->onMessage(this, packets[0].data);
}

// --- HttpManager

void HttpManager::sendPostRequest(const std::string& url, const std::vector<std::string>& pieces, const std::string& tag, CallBack callback) {
    log("sendPostRequest url:%s, tag:%s", url.substr(0, url.find('?')), tag);
    m_callBacks[tag] = std::move(callback);
    Http::post(url, pieces.empty() ? "" : pieces.back(), tag, {this, &HttpManager::onHttpRequestCompleted});  // each takes the place of the one before
}

void HttpManager::getFormData(const std::string& text, const std::string& tag, CallBack callback) {
    log("getFormData tag:%s", tag);
    m_callBacks[tag] = std::move(callback);
    Http::post("", "parameter=" + text, "getFormData", {this, &HttpManager::onHttpRequestCompleted});
}

bool HttpManager::writeFileFromRequest(const HttpReply& reply, const std::string& name) {
    log("将文件写入本地 %s", name);
    const bool written = Files::write(name, reply.body);
    if (!written) log("%s could not be written", name);
    return written;
}

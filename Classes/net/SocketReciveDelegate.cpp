/*
 * Parses a protobuf body and logs the command and length if that fails.
 */
#include "net/SocketReciveDelegate.h"

#include "engine/words.h"

bool readMessage(google::protobuf::Message& message, const std::string& body, int cmd) {
    if (message.ParseFromString(body)) return true;
    engine::log("[ readMessage ] damaged body of cmd:%d len:%d", cmd, body.size());
    return false;
}

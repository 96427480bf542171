/*
 * Checks small helpers apart from the game: MD5 digests, angles and walks, timers, unpacking of
 * archives, a byte buffer and packet coding. Where a result can be worked out it is compared with
 * fixed values, and the archive and packet decoders are also fed cut or damaged input. The timer
 * and archive tests first create a Player, whose wait moves the time on and whose writable folder
 * receives the files. The two archives are constants, decoded from Base64 before the tests run.
 */
#include "spare/MD5.h"
#include "spare/PointUtil.h"
#include "spare/QvTimer.h"
#include "spare/SocketBuffer.h"
#include "spare/ZipStream.h"
#include "engine/files.h"
#include "engine/net.h"
#include "engine/player.h"
#include "net/Packet.h"
#include "tests/OwnFolder.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

TEST(Digest, IsThatOfTheStandard) {
    const std::pair<const char*, const char*> known[] = {
        {"", "D41D8CD98F00B204E9800998ECF8427E"},
        {"abc", "900150983CD24FB0D6963F7D28E17F72"},
        {"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789", "D174AB98D277D9F5A5611C2C9F419D9F"},
        {"12345678901234567890123456789012345678901234567890123456789012345678901234567890", "57EDF4A22BE3C955AC49DA2E2107B67A"}};
    for (const auto& [text, digits] : known) EXPECT_EQ(MD5::MD5Made(text), digits);
    // With 56 bytes of text the end mark and the eight bytes of length no longer fit, as 56 + 1 +
    // 8 = 65 is more than a block of 64. Feeding the same text byte by byte must give the same
    // digest.
    MD5 whole, pieces;
    whole.MD5Update(std::string(56, 'x'));  // the length needs a block of its own
    for (int i = 0; i < 56; ++i) pieces.MD5Update("x");
    EXPECT_EQ(whole.MD5Final(), pieces.MD5Final());
}

TEST(PointUtil, AnglesWaysAndMeetings) {
    // Float steps near 90 are about 0.0000076 and the check allows four of them, so an exact 90
    // would fail here: the slight excess is part of the expected result.
    EXPECT_FLOAT_EQ(PointUtil::getJiaoDuWithTowPoint({0, 1}, {0, 0}), 90.00008f);
    EXPECT_LT(PointUtil::Vec2WithAttackSpace(2).distance({-1, 0}), 0.001f);
    EXPECT_EQ(PointUtil::Vec2WithAttackSpace(7), Point());
    // This address is made up. getAttackSpace may compare it with null but must never follow it; a
    // place whose sprite is null counts as free, so 13 is the first one left.
    BaseSprite* const somebody = reinterpret_cast<BaseSprite*>(8);
    EXPECT_EQ(PointUtil::getAttackSpace({{11, somebody}, {12, somebody}, {13, nullptr}}, {11, 12, 13, 14, 15, 16}), 13);
    EXPECT_EQ(PointUtil::getAttackSpace({{11, somebody}}, {11}), -1);
    EXPECT_EQ(PointUtil::getMoveToPoint({0, 0}, {100, 0}, 30), Point(30, 0));
    EXPECT_EQ(PointUtil::getMoveToPoint({0, 0}, {20, 0}, 30), Point(20, 0));
    PointUtil::Walk near{{0, 0}, 10, 100}, far{{500, 0}, 30, 200};
    PointUtil::TwoSpriteMoveAttackTimeAndLenth(near, far);
    EXPECT_FLOAT_EQ(near.time, 10);
    EXPECT_FLOAT_EQ(far.time, 20);
    EXPECT_FLOAT_EQ(far.length, 600);
    EXPECT_NE(OnlyMarking::getNewMarking(), OnlyMarking::getNewMarking());
}

TEST(QvTimer, CallsOnceOrFromThenOn) {
    Player player;
    QvTimer& timers = *QvTimer::Instance();
    std::string order;
    int often = 0;
    const int first = timers.SetTimeout({&timers, [&] { order += "a"; }}, 0.5f);
    const int second = timers.SetTimeout({&timers, [&] { order += "b"; }}, 0.5f);
    // This starts after 0.2 seconds and so stops the second timer before its 0.5 seconds are over;
    // the first one, set for the same moment, still has to fire.
    const int interval = timers.SetInterval({&timers, [&] {
        ++often;
        timers.StopTimer(second);
    }}, 0.2f);
    player.wait(0.1f);
    EXPECT_EQ(often, 0);
    player.wait(0.2f);
    EXPECT_GT(often, 3) << "in every frame";
    player.wait(0.5f);
    EXPECT_EQ(order, "a") << "the second was stopped in time";
    EXPECT_FALSE(timers.StopTimer(first));
    // The timers are one shared object that outlives this test, while the callback holds
    // references to local variables, so the interval must be stopped before they go.
    EXPECT_TRUE(timers.StopTimer(interval));
}

// Holds a/b.txt, packed, c.txt as it is, and ../evil.txt.
const std::string archive = bytesOfBase64(
        "UEsDBBQAAAAIABEBl10AAAAAAgAAAAAAAAACAAAAYS8DAFBLAwQUAAAACAARAZdd78tXxA0AAAAYAQAABwAAAGEvYi50eHRLKUpMz89TSBmlUC"
        "kAUEsDBBQAAAAIABEBl12DFtyMAwAAAAEAAAALAAAALi4vZXZpbC50eHSrAABQSwMEFAAAAAAAAAAhAAv5Q1YGAAAABgAAAAUAAABjLnR4dHN0"
        "b3JlZFBLAQIUAxQAAAAIABEBl10AAAAAAgAAAAAAAAACAAAAAAAAAAAAEAD9QQAAAABhL1BLAQIUAxQAAAAIABEBl13vy1fEDQAAABgBAAAHAA"
        "AAAAAAAAAAAACAASIAAABhL2IudHh0UEsBAhQDFAAAAAgAEQGXXYMW3IwDAAAAAQAAAAsAAAAAAAAAAAAAAIABVAAAAC4uL2V2aWwudHh0UEsB"
        "AhQDFAAAAAAAAAAhAAv5Q1YGAAAABgAAAAUAAAAAAAAAAAAAAIABgAAAAGMudHh0UEsFBgAAAAAEAAQA0QAAAKkAAAAAAA==").value();

// Holds b.txt, packed, and c.txt as it is, both locked with "secret".
const std::string lockedArchive = bytesOfBase64(
        "UEsDBBQACQAIAJIyl13vy1fEGQAAABgBAAAFABwAYi50eHRVVAkAAzRoK2s0aCtrdXgLAAEEAAAAAAQAAAAA/JI4hwEl2bcoheQ5HRWkVJ4VspIH"
        "KynWiFBLBwjvy1fEGQAAABgBAABQSwMECgAJAAAAkjKXXQv5Q1YSAAAABgAAAAUAHABjLnR4dFVUCQADNGgrazRoK2t1eAsAAQQAAAAABAAAAAAz"
        "XXt0LDVZarcqYg7Hkc532z5QSwcIC/lDVhIAAAAGAAAAUEsBAh4DFAAJAAgAkjKXXe/LV8QZAAAAGAEAAAUAGAAAAAAAAQAAAKSBAAAAAGIudHh0"
        "VVQFAAM0aCtrdXgLAAEEAAAAAAQAAAAAUEsBAh4DCgAJAAAAkjKXXQv5Q1YSAAAABgAAAAUAGAAAAAAAAAAAAKSBaAAAAGMudHh0VVQFAAM0aCtr"
        "dXgLAAEEAAAAAAQAAAAAUEsFBgAAAAACAAIAlgAAAMkAAAAAAA==").value();

TEST(ZipStream, UnpacksWhatStaysInItsFolder) {
    const std::string folder = ownFolder();
    Player player({.writableFolder = folder});
    std::string dragons;
    for (int i = 0; i < 40; ++i) dragons += "dragon ";
    EXPECT_EQ(ZipStream::saveAllFile("out", archive), ZipStream::EndOfList);
    EXPECT_EQ(Files::read(folder + "out/a/b.txt"), dragons);
    EXPECT_EQ(Files::read(folder + "out/c.txt"), "stored");
    EXPECT_FALSE(Files::read(folder + "evil.txt"));

    EXPECT_EQ(ZipStream::saveAllFile("", archive), ZipStream::NoDirectory);
    EXPECT_EQ(ZipStream::saveAllFile("out", ""), ZipStream::Failed);
    EXPECT_EQ(ZipStream::saveAllFile("out", "no archive"), ZipStream::NoArchive);
    // The results are not compared here; the loop asks only that saveAllFile returns for each
    // damaged byte and each length. The XOR with 0x55 flips four bits, so the byte does change.
    for (size_t i = 0; i < archive.size(); ++i) {  // damaged or cut anywhere
        std::string damaged = archive;
        damaged[i] = char(damaged[i] ^ 0x55);
        ZipStream::saveAllFile("damaged", damaged);
        ZipStream::saveAllFile("cut", archive.substr(0, i));
    }

    EXPECT_TRUE(Files::write("all.zip", archive));
    EXPECT_EQ(ZipStream::unzipFiles(folder + "all.zip", folder + "under_"), ZipStream::EndOfList);
    EXPECT_EQ(Files::read(folder + "under_a/b.txt"), dragons) << "the archive makes its folder first";
    EXPECT_EQ(ZipStream::unzipFiles(folder + "none.zip", folder), ZipStream::NoFile);

    EXPECT_TRUE(Files::write("locked.zip", lockedArchive));
    // The right password comes last, since the files it leaves would otherwise still be there when
    // a wrong one must have produced none.
    for (const char* password : {"", "wrong", "secret"}) {
        ZipStream::unzipFiles(folder + "locked.zip", folder + "locked_", password);
        const bool opens = password == std::string("secret");
        EXPECT_EQ(Files::read(folder + "locked_b.txt"), opens ? std::optional(dragons) : std::nullopt) << password;
        EXPECT_EQ(Files::read(folder + "locked_c.txt"), opens ? std::optional<std::string>("stored") : std::nullopt) << password;
    }
}

TEST(SocketBuffer, DropsWhatDoesNotFitAndReadsNothingBeyondItsEnd) {
    SocketBuffer buffer;
    buffer.writeShort(-2);
    buffer.writeInt(0x01020304);
    buffer.writeString("");
    buffer.writeString(std::string("ab\0c", 4));
    EXPECT_EQ(buffer.bufferLen(), 4 + 2 + 4 + 6);
    buffer.rewind();
    EXPECT_EQ(buffer.readShort(), -2);
    EXPECT_EQ(buffer.readChar(), 1);
    EXPECT_EQ((buffer.readChar(), buffer.readChar(), buffer.readChar()), 4);
    EXPECT_EQ(buffer.readString(), "ab");
    EXPECT_EQ(buffer.bufferLen(), 16);
    for (int i = 0; i < 4; ++i) buffer.writeString(std::string(30'000, 'x'));  // the last does not fit
    buffer.writeInt(7);
    buffer.rewind();
    // Three ints skip the 2 + 4 + 6 = 12 bytes written at the beginning. The 7 must follow the
    // third long string directly, which shows that the fourth was dropped whole.
    buffer.readInt(), buffer.readInt(), buffer.readInt();
    for (int i = 0; i < 3; ++i) EXPECT_EQ(buffer.readString().size(), 30'000u);
    EXPECT_EQ(buffer.readInt(), 7);
    while (buffer.readString() != "" || buffer.readInt() != 0) {}
    for (int i = 0; i < 102'400; ++i) buffer.readChar();
    EXPECT_TRUE(buffer.readInt() == 0 && buffer.readString() == "");
}

TEST(Packet, ComesBackFromTextAndFromPayloads) {
    const std::vector<Packet> packets{{Packet::Open, "{}"}, {Packet::Message, std::string("a\0\xff", 3)}, {Packet::Noop, ""}};
    const auto same = [](const Packet& one, const Packet& other) { return one.type == other.type && one.data == other.data; };
    for (const Packet& one : packets)
        for (const std::string& text : {one.Encode(), one.EncodeBase64Packet()}) EXPECT_TRUE(same(*Packet::DecodePacket(text), one)) << text;
    // The b marks Base64 and the 4 is the type of a message. The bytes 61 00 ff split into the
    // six-bit groups 24, 16, 3 and 63, which are Y, Q, D and /.
    EXPECT_EQ(packets[1].EncodeBase64Packet(), "b4YQD/");
    const std::string payload = Packet::EncodePayload(packets);
    EXPECT_TRUE(std::ranges::equal(Packet::DecodePayload(payload), packets, same));
    EXPECT_EQ(Packet::DecodePayload(payload.substr(0, payload.size() - 1)).size(), 2u);
    // Each packet follows its length and a colon: 3 for 0{}, 6 for b4YWI=, 1 for the 9. There is
    // no packet type 9, so the last one is left out and the two before it stay.
    EXPECT_EQ(Packet::DecodePayload("3:0{}6:b4YWI=1:9").size(), 2u);
}

}  // namespace

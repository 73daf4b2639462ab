// The library's own update, played on its screen against the demo's web service.
#include <malloc.h>
#include <sys/resource.h>

#include <csignal>

#include "core/CLocalData.h"
#include "core/login/screens/LayerLogin.h"
#include "core/net/UrlEncode.h"
#include "core/update/LayerUpgrade.h"
#include "core/update/Transfer.h"
#include "core/update/UpgradeController.h"
#include "engine/base/Clock.h"
#include "engine/draw/Decoders.h"
#include "engine/draw/Texture.h"
#include "engine/system/Files.h"
#include "engine/system/JavaCalls.h"
#include "engine/ui/LayoutReader.h"
#include "engine/ui/LoadingBar.h"
#include "support/LoopbackServer.h"
#include "support/NewInstall.h"
#include "support/ZipWriter.h"
#include "support/readJson.h"

// Drives an update from the version check to the installed files. A test sets offers and faults
// through server.control, opens the login's check, presses the dialog's buttons, then compares the
// stored versions, the update folder and the offsets at which downloads began. SetUp replaces the
// Java methods, so what would go to Java lands in handedOn. Answers and faults have to be set
// before the request that is to meet them, and a broken transfer leaves its bytes in the folder,
// so later steps of a test build on earlier ones.
extern "C" __attribute__((weak)) size_t __sanitizer_get_current_allocated_bytes();

using engine::Files;
using engine::JavaCalls;

namespace {

constexpr char kActivity[] = "com/vantu/lorvel/AppActivity";
constexpr char kPatchReady[] = "OnPatchFileDownloadFinished", kFullReady[] = "onFullApkDownloadFinished";
constexpr char kPatch[] = "lorvel_1.0.0_1.0.1.patch";

/// While it lives no file grows beyond the size.
class FullDisk {
public:
    explicit FullDisk(rlim_t size) {
        // By default this signal ends the process at the first write beyond the limit. Ignored, it
        // lets the write fail with an error that the update can report. It stays ignored after the
        // object is gone.
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &mUsual);
        // The soft limit drops and the hard one keeps its value, since an ordinary process could
        // not raise a lowered hard limit again in the destructor.
        rlimit limit{size, mUsual.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &mUsual); }

private:
    rlimit mUsual;
};

// Looks at direct children and not deeper, and returns the first that fits or null. The parent is
// dereferenced, so it must not be null.
template <class T>
T* childOf(engine::Node* parent) {
    for (auto& child : parent->getChildren())
        if (auto* found = dynamic_cast<T*>(child.get())) return found;
    return nullptr;
}

class UpdateTest : public NewInstall {
protected:
    void SetUp() override {
        // A controller left by an earlier test would carry its state into this one.
        UpgradeController::destroyInstance();
        folder = UpgradeController::getInstance()->getUpdateFolder();
        JavaCalls::standIn(kActivity, "initUpdateStoragePath", [](auto&) { return std::string("0"); });
        for (const char* method : {kPatchReady, kFullReady})
            JavaCalls::standIn(kActivity, method, [this, method](const engine::JavaArguments& arguments) {
                handedOn[method] = std::get<std::string>(arguments.at(0));
                return engine::JavaValue();
            });
        phone.updateResult = "4";  // the login waits
        // The checks below count on 1.0.0 as the installed version, so no test may begin before it
        // is stored.
        ASSERT_TRUE(player.waitUntil([] { return stored(CLocalData::PackageVersion) == "1.0.0"; }));
    }
    void TearDown() override {
        UpgradeController::destroyInstance();
        for (const char* method : {"initUpdateStoragePath", kPatchReady, kFullReady})
            JavaCalls::standIn(kActivity, method, {});
    }

    static std::string stored(int key) { return CLocalData::getInstance()->getStringForKeyValue(key); }
    static LayerLogin* login() {
        return childOf<LayerLogin>(engine::Director::getInstance().getRunningScene());
    }
    // Null once the update screen has closed, which the tests take as the sign of its end. The
    // login layer must be in the running scene, since childOf dereferences it.
    static LayerUpgrade* screen() { return childOf<LayerUpgrade>(login()); }

    void open() {
        // With an old screen still there, screen() could find that one instead of the new one.
        if (screen()) screen()->removeFromParent();
        login()->checkUpdate();
    }
    // A failed ASSERT in a helper leaves the helper and not the test, so the steps after it still
    // run.
    void press(const std::string& button) {
        ASSERT_TRUE(player.waitFor(button)) << player.describe();
        ASSERT_TRUE(player.tap(button));
    }
    // The claims extend the query of the offer and may contradict the package, as a wrong size or
    // digest does; empty claims leave the plain offer.
    void download(const std::string& claims, const std::string& package) {
        server.control("update?" + claims, package);
        open();
        press("Btn_Npc_OK");
    }
    void expectFailure(const std::string& state) {
        ASSERT_TRUE(player.waitFor("Btn_Npc_Retry")) << player.describe();
        EXPECT_TRUE(player.sees("Btn_Npc_No"));
        // Wrong digests, bad archives and files that can't be written have words of their own; a
        // broken transfer is expected with an empty text.
        EXPECT_EQ(player.textOf("Lab_State"), state);
        EXPECT_FALSE(Files::exists(folder + "news.txt"));
        EXPECT_EQ(stored(CLocalData::ResourceVersion), "1.0.0");
        // Looking into the map with [] adds an entry, so a test must not do that before it expects
        // a failure.
        EXPECT_TRUE(handedOn.empty());
    }
    void expectSuccess(const std::string& version = "1.0.1") {
        ASSERT_TRUE(player.waitUntil([] { return !screen(); })) << player.describe();
        EXPECT_EQ(stored(CLocalData::ResourceVersion), version);
        // The name has no folder, so it is found through the search paths: this proves that the
        // update folder was added to them, not just that the file was unpacked.
        EXPECT_TRUE(Files::read("news.txt") == news);
    }
    // The list holds one offset for each download so far, so [0, 500] is a fresh start and then a
    // resumption at byte 500. Both sides are parsed, so spacing doesn't matter.
    void expectStarts(const char* starts) {
        EXPECT_EQ(readJson(server.control("update-starts")), readJson(starts));
    }
    /// Left in the build folder, to be looked at.
    void picture(const std::string& name) {
        Files::makeFolder("pictures");
        EXPECT_TRUE(player.savePicture("pictures/update-" + name + ".png"));
    }

    const std::string news = std::string(100000, 'n');
    // Built from news, which must therefore be declared first. Without compression the archive is
    // just over 100000 bytes long, so 41000 bytes show as 40 percent and 61000 as 60.
    const std::string pack = zipOf({{"news.txt", news}}, Z_NO_COMPRESSION);
    std::string folder;
    std::map<std::string, std::string> handedOn;
};

TEST_F(UpdateTest, APictureOfAResourcePackWinsOverTheShippedOne) {
    const std::string path = "Image/Look/btn_gold.png";
    const engine::Size shipped = engine::TextureCache::load(path)->getSize();
    // The other picture takes the gold button's path, and its different size tells later which of
    // the two was loaded.
    server.control("update", zipOf({{path, *Files::read("Image/Look/check.png")}, {"news.txt", news}},
                                   Z_NO_COMPRESSION));
    open();
    EXPECT_TRUE(player.reads("正在检查更新..."));
    ASSERT_TRUE(player.waitFor("Btn_Npc_OK"));
    picture("offer");
    std::string question;
    for (const Json::Value& request : server.requests())
        if (std::string target = request["path"].asString(); target.starts_with("/userver"))
            question = UrlEncode::Decode(target);
    // A new install reports the same version as package and as resources. The request was decoded
    // first, so it can be compared as plain JSON.
    EXPECT_EQ(question, R"(/userver/game/checkVersion?data={"channelId":1001,"installId":"1.0.0",)"
                        R"("mac":"02:00:00:00:00:01","versionId":"1.0.0"})");
    press("Btn_Npc_OK");
    expectSuccess();
    EXPECT_NE(engine::TextureCache::load(path)->getSize(), shipped);
    EXPECT_FALSE(Files::exists(folder + "lorvel_upgrade_pkg_1.0.1.zip"));
    EXPECT_EQ(stored(CLocalData::DownloadedVersion), "");
    goToServers();

    // It is the newest now, and stays until a new package is installed.
    open();
    expectSuccess();
    // A package of this version brings the resources itself, so the next check has to clear the
    // unpacked ones away.
    UpgradeController::writeVersion("1.0.1");
    open();
    ASSERT_TRUE(player.waitUntil([] { return !screen(); }));
    EXPECT_TRUE(std::filesystem::is_empty(folder));
}

TEST_F(UpdateTest, APatchIsResumedAndHandedToTheJavaSide) {
    server.control("update-fault?how=cut&at=500");
    download("type=2&installed=abc", zipOf({{kPatch, news}}, Z_NO_COMPRESSION));
    expectFailure("");
    open();
    ASSERT_TRUE(player.waitFor("Btn_Npc_Continue"));
    picture("unfinished");
    press("Btn_Npc_Continue");
    ASSERT_TRUE(player.waitForWords("正在处理更新文件...")) << player.describe();
    // The text from installed=abc follows the path behind a bar, so Java gets both in one string.
    EXPECT_EQ(handedOn[kPatchReady], folder + kPatch + "|abc");
    EXPECT_TRUE(Files::read(folder + kPatch) == news);
    EXPECT_EQ(stored(CLocalData::ResourceVersion), "1.0.0");

    // The patch is complete by now: it is handed on again without a third entry in the list of
    // starts.
    handedOn.clear();
    open();
    EXPECT_TRUE(player.waitUntil([&] { return handedOn.contains(kPatchReady); }));
    expectStarts("[0, 500]");
}

TEST_F(UpdateTest, AFullPackageIsCheckedEveryTimeBeforeItIsHandedOn) {
    const std::string path = folder + "lorvel_upgrade_pkg_1.0.1.apk";
    server.control("update?type=3", news);
    // The argument lists all downloads since the test began, so an unchanged list means that the
    // file on the disk was used again.
    auto install = [&](const char* downloadsSoFar) {
        // Otherwise the path from the round before would satisfy the wait below.
        handedOn.clear();
        open();
        ASSERT_TRUE(player.waitForWords("您的游戏版本已过时，请前往下载最新包"));
        player.pass(0.3f);
        press("Btn_OK");
        ASSERT_TRUE(player.waitUntil([&] { return handedOn[kFullReady] == path; })) << player.describe();
        EXPECT_TRUE(Files::read(path) == news);
        expectStarts(downloadsSoFar);
    };
    install("[0]");
    install("[0]");
    // The file still exists but its content no longer fits, so it is fetched again from byte 0 and
    // not resumed.
    Files::write(path, "changed");
    install("[0, 0]");
    Files::remove(path);
    install("[0, 0, 0]");
}

TEST_F(UpdateTest, ADownloadGoesOnWhereItBroke) {
    // The faults are used up in this order, one for each download. The cut counts the bytes of its
    // own answer: 41000 come first, the page adds nothing, and 30000 more make 71000.
    for (const char* how : {"cut&at=41000", "page", "cut&at=30000"})
        server.control(std::string("update-fault?how=") + how);
    download("", pack);
    // 41000 bytes show as 40 percent, twice because the page brought nothing usable, and 71000 as
    // 70. The last retry meets no fault and fetches the rest.
    for (const char* percent : {"40", "40", "70"}) {
        expectFailure("");
        EXPECT_EQ(player.textOf("Lab_Percent"), percent);
        press("Btn_Npc_Retry");
    }
    expectSuccess();
    expectStarts("[0, 41000, 41000, 71000]");
}

TEST_F(UpdateTest, AnAnswerThatIgnoresTheRangeStartsTheFileAnew) {
    server.control("update-fault?how=cut&at=500");
    // The retry asks for the rest but gets the whole file. Appended to the 500 bytes already there
    // it would spoil the archive, so success proves a new beginning.
    server.control("update-fault?how=whole");
    download("", pack);
    press("Btn_Npc_Retry");
    expectSuccess();
}

TEST_F(UpdateTest, AServerThatAnnouncedTooMuchHasNothingLeftToSend) {
    server.control("update-fault?how=long&at=500");
    download("", pack);
    expectFailure("");
    press("Btn_Npc_Retry");
    expectSuccess();
}

TEST_F(UpdateTest, TheDigestDecidesAndNotTheSize) {
    for (std::string size : {"0", "-5", "10", "2000000000"}) {
        download("digest=0123&size=" + size, pack);
        expectFailure("文件校验失败");
        // A file with the wrong digest is thrown away, so the percentage falls back to 0 and a
        // retry has nothing to resume.
        EXPECT_EQ(player.textOf("Lab_Percent"), "0");
        EXPECT_TRUE(std::filesystem::is_empty(folder));
    }
    picture("failure");
    // Here just the size is wrong: 10 bytes are announced and over 100000 come, yet the update
    // goes through.
    download("size=10", pack);
    expectSuccess();
}

TEST_F(UpdateTest, ABadArchiveWithTheRightDigestIsNotUsed) {
    // The archive also holds a sound news.txt, which expectFailure wants absent: one entry
    // pointing out of the folder spoils the whole archive.
    download("version=1", zipOf({{"news.txt", news}, {"../out", "evil"}}));
    expectFailure("文件解压失败");
    // A zip file has its directory at the end, so the first 5000 bytes can't be opened as one.
    download("version=2", pack.substr(0, 5000));
    expectFailure("文件解压失败");
    download("type=2", zipOf({{"no patch", ""}}));
    expectFailure("文件解压失败");
    press("Btn_Npc_No");
    EXPECT_TRUE(game.isQuitting());
}

TEST_F(UpdateTest, AFullDiskCanBeEmptied) {
    {
        FullDisk disk(50000);
        // Compressed, 100000 equal letters fit below the limit, so the download succeeds and the
        // unpacking fails. The uncompressed pack after it already breaks off while it is being
        // downloaded.
        download("version=small", zipOf({{"news.txt", news}}));
        expectFailure("文件解压失败");
        download("", pack);
        expectFailure("文件创建失败，是否存储空间不足？");
    }
    // The limit ended with the block. The 50000 bytes that did fit are kept, and the retry goes on
    // behind them.
    press("Btn_Npc_Retry");
    expectSuccess();
    expectStarts("[0, 0, 50000]");
}

TEST_F(UpdateTest, ADownloadWithoutAnEndLeavesNothing) {
    const std::string package = folder + "package.zip";
    Files::write(package, "x");
    // Resizing gives the file its length without transferring anything, and the answer of 100000
    // bytes then crosses the limit 1000 bytes further on.
    std::filesystem::resize_file(package, transfer::kLargestFile - 1000);  // most of it has come by now
    LoopbackServer endless([](LoopbackServer::Peer& peer) {
        peer.readHttp();
        peer.answerHttp(std::string(100000, 'x'), "206 Partial Content");
    });
    EXPECT_EQ(transfer::download(endless.url(), package, 5, [](int64_t) { return true; }),
              transfer::Result::TooLarge);
    // If the file stayed, a later try would resume it right at the limit.
    EXPECT_FALSE(std::filesystem::exists(package));
}

TEST_F(UpdateTest, ALaterAnswerWithoutADownloadUsesWhatWasInstalled) {
    download("", pack);
    expectSuccess();
    auto paths = Files::getSearchPaths();  // as after a restart
    // Without the folder in the search paths news.txt can't be found, so expectSuccess passes only
    // if the check adds it again. The 1.0.2 of the answer must not be stored, as nothing of it was
    // installed.
    std::erase(paths, folder);
    Files::setSearchPaths(paths);
    server.control("update-answer",
                   R"({"result":true,"data":{"publishTyp":1,"publish":false,"newVersion":"1.0.2"}})");
    open();
    expectSuccess();
}

TEST_F(UpdateTest, AFailedCheckCanBeTriedAgain) {
    server.control("update", pack);
    server.control("fail?count=1");
    open();
    std::vector<std::string> answers{"<html>", R"({"result":false})"};
    // The version becomes part of a file name, so paths, an empty text, a space and 65 digits are
    // refused like an answer that is no JSON.
    for (const std::string& version :
         std::vector<std::string>{"../../x", "..", "", "1 2", std::string(65, '1')})
        answers.push_back(R"({"result":true,"data":{"publishTyp":1,"publish":true,"newVersion":")" + version +
                          "\"}}");
    for (const std::string& answer : answers) {
        // The button's return shows that the answer of the round before was refused; the wait
        // after the loop does the same for the last one.
        ASSERT_TRUE(player.waitFor("Btn_Npc_Wait")) << "before " << answer;
        server.control("update-answer", answer);
        press("Btn_Npc_Wait");
    }
    ASSERT_TRUE(player.waitFor("Btn_Npc_Wait"));
    picture("no-answer");
    press("Btn_Npc_Wait");
    press("Btn_Npc_OK");
    expectSuccess();
}

TEST_F(UpdateTest, TheServiceCannotNameAFileOfTheDevice) {
    // A whole pack really lies there, so the failure can't come from a missing file.
    Files::write(folder + "local", pack);
    server.control("update-answer",
                   R"({"result":true,"data":{"publishTyp":1,"publish":true,"newVersion":"1",)"
                   R"("download":"file://)" +
                       folder + "local\"}}");
    open();
    press("Btn_Npc_OK");
    expectFailure("");
}

TEST_F(UpdateTest, TheScreenOrTheGameMayEndInMidDownload) {
    server.control("update-fault?how=hold&at=61000");
    download("", pack);
    ASSERT_TRUE(player.waitUntil([&] { return player.textOf("Lab_Percent") == "60"; }));
    // First both the screen and the controller go while the server holds the transfer at 61000
    // bytes. Below, the screen alone goes and the controller has to finish without it.
    screen()->removeFromParent();
    UpgradeController::destroyInstance();
    player.pass(0.1f);

    open();
    ASSERT_TRUE(player.waitFor("Btn_Npc_OK"));
    UpgradeController::getInstance()->upgrade();
    screen()->removeFromParent();
    // The screen is gone already, so expectSuccess would not wait for anything; the stored version
    // is the sign of the end here.
    ASSERT_TRUE(player.waitUntil([] { return stored(CLocalData::ResourceVersion) == "1.0.1"; }));
    expectSuccess();
    expectStarts("[0, 61000]");
}

TEST_F(UpdateTest, ShowsSizeAndSpeedAndTheBarNeverGoesBack) {
    // Sizes are cut and not rounded: 1000 KB are 0.976 M and read 0.9M. The unit changes before a
    // full M is reached, and a whole number has no decimal.
    const std::pair<long, const char*> sizes[] = {
        {500 << 10, "500KB"}, {1000 << 10, "0.9M"}, {1 << 20, "1M"}, {5 << 19, "2.5M"}};
    for (auto [bytes, text] : sizes)
        EXPECT_EQ(LayerUpgrade::b2km(bytes), text);
    server.control("update?size=10485760", pack);
    open();
    ASSERT_TRUE(player.waitFor("Btn_Npc_OK"));
    EXPECT_EQ(player.textOf("Lab_Size"), "10M");
    findWidget("Pnl_Npc")->setVisible(false);
    screen()->onProgress(0);
    // Half of 10M in 1.99 seconds is 2.51M a second, shown as 2.5M/s.
    engine::Clock::step(1.99);
    screen()->onProgress(50);
    EXPECT_EQ(player.textOf("Lab_Speed"), "2.5M/s");
    picture("progress");
    // The label follows the smaller value, while the bar stays at the 50 it had reached.
    screen()->onProgress(30);
    EXPECT_EQ(player.textOf("Lab_Percent"), "30");
    EXPECT_EQ(static_cast<engine::LoadingBar*>(findWidget("ProgressBar_23"))->getPercent(), 50);
}

TEST_F(UpdateTest, ALargePackageIsNeverInMemory) {
    constexpr size_t kSize = 12 << 20;
    auto allocated = [] {
        // The weak symbol is null in a build without the sanitizer. Then the allocator's own count
        // serves, with the blocks it mapped separately added.
        if (__sanitizer_get_current_allocated_bytes) return __sanitizer_get_current_allocated_bytes();
        return mallinfo2().uordblks + mallinfo2().hblkhd;
    };
    server.control("update",
                   zipOf({{"news.txt", news}, {"large", std::string(kSize, 'x')}}, Z_NO_COMPRESSION));
    open();
    ASSERT_TRUE(player.waitFor("Btn_Npc_OK"));
    // Pictures still being decoded would change the count while the download is measured.
    engine::Decoders::getInstance().waitUntilIdle(std::chrono::minutes(1));  // the screen's pictures
    const size_t before = allocated();
    size_t most = before;
    press("Btn_Npc_OK");
    auto isOver = [&] {
        // The peak is taken at each poll of the wait, so the condition has to be evaluated again
        // and again during the download.
        most = std::max(most, allocated());
        return stored(CLocalData::ResourceVersion) == "1.0.1";
    };
    ASSERT_TRUE(player.waitUntil(isOver, 200));
    // 2 MiB are allowed for a package of more than 12 MiB. The peak starts at the first count, so
    // the unsigned difference can't wrap.
    EXPECT_LT(most - before, 2u << 20);
    EXPECT_EQ(std::filesystem::file_size(folder + "large"), kSize);
}

TEST_F(UpdateTest, AMissingLayoutIsTold) {
    TempFolder broken;
    broken.write("Image/UIUpgrade/UIUpgrade.ExportJson", "{");
    auto folders = Files::getSearchPaths();
    // The first folder wins, so the broken layout hides the shipped one.
    folders.insert(folders.begin(), broken.path());
    Files::setSearchPaths(folders);
    // A layout kept from an earlier screen would otherwise hide the broken file.
    engine::LayoutReader::destroyInstance();
    open();
    EXPECT_TRUE(player.waitForWords("更新模块异常"));
}

}  // namespace

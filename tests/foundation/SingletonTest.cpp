/*
 * Checks three kinds of single objects: a component that keeps its first instance, one that
 * removes itself after its routine, and settings read from JSON over the defaults of their class.
 * The components live on nodes below the root and move on with the steps of the game loop, while
 * the settings change only on a reload, load or save. The settings test goes through one folder in
 * order, so a later check rests on the files written before it.
 */
#include <doctest/doctest.h>

#include "engine/scene/GameLoop.h"
#include "foundation/Singleton.h"
#include "foundation/SingletonScriptable.h"
#include "tests/AssetFolder.h"
#include "tests/QuietLog.h"

using namespace quillow;

namespace {

struct Purse : SingletonComponent<Purse> {
    void Init() override { ++inits; }
    static inline int inits = 0;
};

struct Cleanup : AutoDisposableSingleton<Cleanup> {
    Task<> DoExecute() override { co_await Frames(2); }
};

struct Tuning : SingletonScriptable<Tuning> {
    static constexpr auto path = "Serialization/Tuning";
    int length = 3, width = 4;
    std::string title = "Tuning";
    std::vector<std::string> words;
    void Describe(Fields& fields)
    {
        fields("length", length);
        fields("width", width);
        fields("title", title);
        fields("words", words);
    }
};

struct Quiet {
    QuietLog quiet;
};

}  // namespace

TEST_CASE_FIXTURE(Quiet, "the first of a kind stays, and is made when it is missing")
{
    // The counter is static and outlives a test, so it has to start from zero here.
    Purse::inits = 0;
    Purse& first = Node::Root().AddChild("Purse").Add<Purse>();
    Node& second = Node::Root().AddChild("Second");
    second.Add<Purse>();
    // The second Purse is gone before any step has run, and it never counts in inits.
    CHECK(second.Components().empty());
    GameLoop::Steps(2);
    CHECK(&Purse::Instance() == &first);
    CHECK(Purse::inits == 1);
    first.GetNode().DestroyNow();
    // With the first one destroyed at once, Instance() makes a new node, and Init runs a second
    // time.
    CHECK(Purse::Instance().GetNode().name == "Temp Instance of Purse");
    CHECK(Purse::inits == 2);
}

TEST_CASE_FIXTURE(Quiet, "a singleton with one piece of work goes when it is done")
{
    Cleanup::ExecuteOnce();
    GameLoop::Step();
    CHECK(Node::Root().FindInChildren<Cleanup>());
    GameLoop::Steps(2);
    CHECK_FALSE(Node::Root().FindInChildren<Cleanup>());
}

TEST_CASE_FIXTURE(AssetFolder, "settings come from their file, and from the class without one")
{
    Write("settings/Serialization/Tuning.json", R"({ "length": 7, "title": "", "words": ["a", "", "b"] })");
    Tuning::Reload();
    CHECK(Tuning::Instance().length == 7);
    // The file has no width, so the 4 of the class stays, while its empty title does replace
    // "Tuning".
    CHECK(Tuning::Instance().width == 4);
    CHECK(Tuning::Instance().title == "");
    CHECK(Tuning::Instance().words == std::vector<std::string>{"a", "", "b"});
    MobileStorage::SetProjectRootPath(folder);
    CHECK(Tuning::ExternalPath() == folder / "assets/settings/Serialization/Tuning.json");
    Tuning other;
    CHECK(other.LoadAndOverwrite(folder / "settings/Serialization/Tuning.json"));
    CHECK(other.length == 7);
    std::filesystem::create_directories(Tuning::ExternalPath().parent_path());
    other.width = 9;
    CHECK(other.CreateSecondDirectoryAndFile());
    // A fresh object reads the file, which proves that it was really written.
    CHECK(Tuning().LoadAndOverwrite(Tuning::ExternalPath()));
    Write("assets/settings/Serialization/Tuning.json", R"({ "length": 7, )");
    CHECK_FALSE(other.Save());  // Half of it would be lost.
    std::filesystem::remove_all(folder);
    Tuning::Reload();
    // With the folder gone, nothing of the 7 loaded earlier may linger.
    CHECK(Tuning::Instance().length == 3);
}

#include "engine/resources/Archive.h"
#include "engine/resources/Content.h"
#include "support/EngineTest.h"

using testing::ElementsAre;

using ResourcesTest = EngineTest;

TEST_F(ResourcesTest, OnePathGivesOneAssetUntilNothingHoldsIt) {
    WriteContent("resources/Notes/Intro 4b.txt", "tide");
    WriteContent("resources/Notes/other.txt", "");
    const auto held = Resources::Load<TextAsset>("Notes/Intro 4b");
    const std::weak_ptr dropped = Resources::Load<TextAsset>("Notes/other");
    Resources::ReleaseUnused();
    EXPECT_EQ(held->name, "Intro 4b");
    EXPECT_EQ(Resources::Load<TextAsset>("Notes/Intro 4b"), held);
    EXPECT_TRUE(dropped.expired());
}

TEST_F(ResourcesTest, ListsOneKindWithSubFoldersInAStableOrder) {
    for (const char* file : {"b.txt", "a/z.json", "c.png"}) WriteContent(Concat("resources/Notes/", file), "");
    EXPECT_THAT(Resources::List<TextAsset>("Notes"), ElementsAre("Notes/a/z", "Notes/b"));
    EXPECT_THAT(Resources::List<TextAsset>("Nowhere"), ElementsAre());
}

TEST_F(ResourcesTest, WhatIsMissingOrOutsideTheContentGivesNone) {
    WriteContent("resources/a.txt", "");
    folder.Write("secret.txt", "");
    EXPECT_EQ(Resources::Load<TextAsset>("../../secret"), nullptr);

    const auto request = Resources::Request<TextAsset>("lost");
    EXPECT_FALSE(request->IsDone());
    Step();
    EXPECT_TRUE(request->IsDone());
    EXPECT_EQ(request->asset, nullptr);
}

TEST_F(ResourcesTest, AnArchiveLiesUnderTheFoldersForAsLongAsItIsHeld) {
    WriteContent("resources/Notes/own.txt", "own");
    const auto open = [&](const char* text) {
        EXPECT_TRUE(Archive::Write(folder.path / text,
                                   {{"resources/Notes/own.txt", text}, {"resources/Notes/tide.txt", text}}));
        std::string problem;
        return Content::OpenArchive(folder.path / text, problem);
    };
    auto archive = open("low");
    const auto low = Resources::Load<TextAsset>("Notes/tide");
    ASSERT_TRUE(low);
    EXPECT_EQ(low->text, "low");
    EXPECT_EQ(Resources::Load<TextAsset>("Notes/own")->text, "own");
    EXPECT_THAT(Resources::List<TextAsset>("Notes"), ElementsAre("Notes/own", "Notes/tide"));

    archive = nullptr;
    EXPECT_EQ(Resources::Load<TextAsset>("Notes/tide"), nullptr);
    archive = open("high");
    EXPECT_EQ(Resources::Load<TextAsset>("Notes/tide")->text, "high");
    EXPECT_EQ(low->text, "low");
}

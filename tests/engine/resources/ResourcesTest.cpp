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

/*
 * Plays rounds of the cafe, the fair and the inn, and fails when an actor's feet enter the floor
 * of a piece of furniture or two actors stand on one spot for too long. ExpectNoMishap takes a
 * place's table of footprints and its rounds, and hands Watch to PlayRound as the callback in
 * which the actors are measured. The watchers don't fail the test for a mishap themselves: they
 * add a sentence to _mishaps, which must be empty when the round is over. Positions of furniture
 * are looked up on the first watch in a scene and kept until that scene is gone.
 */
#include <map>
#include <set>

#include "engine/app/Frame.h"
#include "engine/scene/Scenes.h"
#include "level/LevelManager.h"
#include "plays/Length.h"
#include "plays/player/Playtest.h"
#include "world/actors/Actor.h"

namespace {

// The floor that a piece of furniture takes, around its foot.
struct Footprint {
    const char* name;
    // Offsets from the object's position, in its units. A Desk of the cafe at (2, 1) takes x from
    // 1.2 to 5.8 and y from .9 to 1.35. Feet right on an edge are still outside.
    float left, right, front, back;
};

constexpr Footprint CAFE_FURNITURE[] = {
    {"Desk", -.8f, 3.8f, -.1f, .35f},
    {"Dresser", -1.4f, 1.4f, -.1f, .4f},
    {"CafeTable1", -.6f, .6f, -.2f, .2f},
    {"CafeTable2", -.6f, .6f, -.2f, .2f},
    {"CafeTable3", -.6f, .6f, -.2f, .2f},
    {"CafeWindowTable", -.6f, .6f, -.2f, .2f},
    {"CafeFamilyTable", -1.1f, 1.1f, -.2f, .45f},
    {"BagStand", -.5f, .5f, -.2f, .2f},
    {"BreadBasket", -.6f, .6f, -.2f, .2f},
    {"FlourSack", -.6f, .6f, -.2f, .2f},
    {"Barrel", -.6f, .6f, -.2f, .3f},
    {"Easel", -.6f, .6f, -.2f, .3f},
};

constexpr Footprint INN_FURNITURE[] = {
    {"Desk", -2.3f, 2.3f, -.1f, .4f},           {"Sideboard", -.65f, .65f, -.1f, .4f},
    {"Stove", -.65f, .65f, -.1f, .4f},          {"Fireplace", -.6f, .6f, -.1f, .6f},
    {"TowelPress", -.65f, .65f, -.2f, .3f},     {"RopeStand", -.5f, .5f, -.2f, .2f},
    {"OilCask", -.5f, .5f, -.2f, .2f},          {"KeyPost", -.5f, .5f, -.2f, .2f},
    {"InnVisitorsTable", -.6f, .6f, -.2f, .2f}, {"LaundryBasket", -.55f, .55f, -.2f, .2f},
    {"Bucket", -.5f, .5f, -.2f, .2f},
};

constexpr Footprint FAIR_FURNITURE[] = {
    {"MaypoleFoot", -.5f, .5f, -.2f, .2f},   {"BandstandFloor", -1.55f, 1.55f, -.1f, .6f},
    {"FairStall1", -.5f, .5f, -.2f, .15f},   {"FairStall2", -.5f, .5f, -.2f, .15f},
    {"FairStall3", -.5f, .5f, -.2f, .15f},   {"FairBench1", -.65f, .65f, -.2f, .25f},
    {"FairBench2", -.65f, .65f, -.2f, .25f}, {"FairShadyBench", -.65f, .65f, -.2f, .25f},
    {"BerryPatch", -.7f, .7f, -.1f, .4f},    {"Catapult", -.7f, .7f, -.1f, .3f},
    {"FlowerBed", -.7f, .7f, -.1f, .4f},     {"FlowerBuckets", -.7f, .7f, -.1f, .3f},
    {"GarlandBench", -.7f, .7f, -.1f, .3f},  {"SewingMachine", -.65f, .65f, -.1f, .3f},
    {"Cart", -.4f, .4f, -.1f, .2f},          {"RainTub", -.5f, .5f, -.2f, .2f},
    {"Dog", -.5f, .5f, -.2f, .2f},
};

constexpr float ELBOW_ROOM = .3f;
constexpr float BRIEF_MEETING = 1;  // seconds

// Notes whoever steps into furniture, or stands on somebody else's spot.
class FloorTest : public Playtest {
protected:
    // The calm player fills the queues, and the idle one lets everybody storm out. The first piece is in every level.
    void ExpectNoMishap(std::span<const Footprint> pieces, const std::vector<Round>& rounds) {
        _pieces = pieces;
        // A short run plays the first round alone, so the order of a test's list decides what the
        // sanitizers see. The list must not be empty.
        for (const Round& round : std::span(rounds).first(LONG_PLAYS ? rounds.size() : 1)) {
            SCOPED_TRACE(Concat(round.level, ' ', round.pace.name));
            _mishaps.clear();
            EXPECT_TRUE(PlayRound(round, [this] { Watch(); }).ended);
            EXPECT_THAT(_mishaps, testing::IsEmpty());
        }
    }

private:
    void Watch() {
        const auto actors = M::LM()->GetActors();
        for (size_t i = 0; i < actors.size(); ++i) {
            WatchFeet(*actors[i]);
            // j stays below i, so a pair is met once per call and is named in the same order as
            // long as GetActors keeps its own, which WatchPair needs for its key.
            for (size_t j = 0; j < i; ++j) WatchPair(*actors[i], *actors[j]);
        }
    }

    static Vec2 Feet(const Actor& actor) { return actor.object->Position().XY(); }

    void WatchFeet(const Actor& actor) {
        // The reference empties with its scene, so a new scene makes the furniture be looked up
        // again.
        if (!_firstPiece) FindFurniture();
        for (const auto& [piece, foot] : _furniture) {
            const Vec2 at = Feet(actor) - foot;
            if (at.x > piece->left && at.x < piece->right && at.y > piece->front && at.y < piece->back)
                _mishaps.insert(Concat(actor.object->name, " walks through ", piece->name));
        }
    }

    void FindFurniture() {
        // Without this, a piece that the new scene lacks would keep its place from the scene
        // before.
        _furniture.clear();
        _firstPiece = Scenes::FindObject(_pieces[0].name);
        ASSERT_TRUE(_firstPiece);
        // Pieces that a level lacks are passed over. The keys are addresses of table entries, so a
        // table must outlive the round, as the constexpr arrays above do.
        for (const Footprint& piece : _pieces)
            if (const Object* const found = Scenes::FindObject(piece.name)) _furniture[&piece] = found->Position().XY();
    }

    // A place has one spot for the staff, so a helper may clean where the main operative has come to rest.
    void WatchPair(const Actor& one, const Actor& other) {
        if (M::LM()->IsOperativeActor(one) && M::LM()->IsOperativeActor(other)) return;
        const std::string pair = Concat(one.object->name, " and ", other.object->name);
        // Feet at (0, 0) and (.2, .2) are .28 apart and share a spot; at (0, 0) and (.3, 0) they
        // don't. A walking actor shares with nobody, so passing by is free.
        const bool share = !one.IsWalking() && !other.IsWalking() && (Feet(one) - Feet(other)).Length() < ELBOW_ROOM;
        // One call apart ends the meeting and the next begins at zero, so brief encounters don't
        // add up.
        if (!share) return void(_shared.erase(pair));
        // A new pair starts at zero, and each call adds one fixed step. At a step of 1/60 s the
        // mishap comes after about 61 calls in a row.
        if ((_shared[pair] += Frame::FIXED_STEP) > BRIEF_MEETING)
            _mishaps.insert(Concat(pair, " both stand at ", Feet(one).x, ", ", Feet(one).y));
    }

    std::span<const Footprint> _pieces;
    std::set<std::string> _mishaps;
    Ref<Object> _firstPiece;  // goes with the scene
    std::map<const Footprint*, Vec2> _furniture;
    std::map<std::string, float> _shared;  // seconds, by pair
};

TEST_F(FloorTest, AtTheCafe) {
    ExpectNoMishap(CAFE_FURNITURE, {
                                       {PREMIUM, "1_2", 0, CALM},
                                       {PREMIUM, "1_4", 0, CALM},
                                       {PREMIUM, "1_5", 0, PRACTISED},
                                       {PREMIUM, "1_6", 0, CALM},
                                       {PREMIUM, "1_6", 0, IDLE},
                                       {PREMIUM, "1_13", 0, IDLE},
                                       {PREMIUM, "1_14", 0, IDLE},
                                   });
}

TEST_F(FloorTest, AtTheFair) {
    ExpectNoMishap(FAIR_FURNITURE, {{PREMIUM, "3_1", 0, PRACTISED},
                                    {PREMIUM, "3_3", 2, CALM},
                                    {PREMIUM, "3_5", 2, CALM},
                                    {PREMIUM, "3_6", 2, PRACTISED},
                                    {PREMIUM, "3_6", 0, IDLE}});
}

TEST_F(FloorTest, AtTheInn) {
    ExpectNoMishap(INN_FURNITURE, {{PREMIUM, "2_6", 2, PRACTISED},
                                   {PREMIUM, "2_3", 0, CALM},
                                   {PREMIUM, "2_4", 0, CALM},
                                   {PREMIUM, "2_5", 0, CALM},
                                   {PREMIUM, "2_6", 0, CALM},
                                   {PREMIUM, "2_6", 0, IDLE}});
}

}  // namespace

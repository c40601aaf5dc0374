/*
 * Loads systems from scene text, lets time pass in frames or through Advance, and looks at counts,
 * pixels or whether the effect still exists. Expected numbers follow from rate, lifetime and the
 * default duration of one second. Times are chosen between two births or deaths, so that small
 * rounding does not change a count.
 */
#include "engine/particles/ParticleSystem.h"
#include "engine/TestScene.h"
#include "engine/drawing/Screen.h"

using namespace engine;

namespace {

struct ParticleSystemTest : testing::Test {
    Ref<ParticleSystem> Make(const std::string& settings) {
        return scene.Load(R"({ "ParticleSystem": { )" + settings + "} }")->Find<ParticleSystem>();
    }
    TestScene scene;
};

}

TEST_F(ParticleSystemTest, CountsFollowRateBurstsAndLifetime) {
    const struct {
        std::string settings;
        float seconds;
        int count;
    } cases[] = {
        {R"("rate": 10, "lifetime": 9)", 2.55f, 25},
        {R"("rate": 10, "lifetime": 1)", 2.55f, 10},
        {R"("rate": 10, "lifetime": 9, "loop": false, "duration": 1.05)", 3, 10},
        {R"("rate": 10, "lifetime": 3, "prewarm": true)", 0.05f, 30},
        {R"("rate": 1000, "limit": 7)", 0.5f, 7},
        {R"("rate": 0, "lifetime": 9, "bursts": [{ "count": 5 }, { "at": 0.5, "count": 2 }])", 2.2f, 19},
        {R"("playsAtOnce": false)", 1, 0},
    };
    // With a lifetime of 1, those born from 1.6 to 2.5 are alive at 2.55, which makes 10. The
    // bursts of 5 come at 0, 1 and 2 and those of 2 at 0.5 and 1.5, together 19. Prewarming adds 3
    // seconds, enough for 30.
    for (const auto& one : cases) {
        const auto inFrames = Make(one.settings), byHand = Make(one.settings + R"(, "byHand": true)");
        scene.Play(one.seconds);
        byHand->Advance(one.seconds);
        EXPECT_EQ(inFrames->Count(), one.count) << one.settings;
        EXPECT_EQ(byHand->Count(), one.count) << one.settings;
    }
}

TEST_F(ParticleSystemTest, AnEffectEndsWithItsLastParticleBelowAndWaitsWhileTimeStands) {
    const auto effect = scene.Load(R"({ "ParticleSystem": { "destroyWhenDone": true },
                                        "children": [{ "name": "Smoke", "ParticleSystem": { "lifetime": 2 } }] })");
    scene.Play(0.55f);
    effect->Get<ParticleSystem>().Stop();
    effect->GetClock().scale = 0;
    scene.Play(5);
    effect->GetClock().scale = 1;
    // Smoke's last particle is born at about 0.5 and lives until 2.5. This brings the effect's
    // time to 2.05, and the next 0.6 seconds carry it past the end.
    scene.Play(1.5f);
    EXPECT_TRUE(effect);
    scene.Play(0.6f);
    EXPECT_FALSE(effect);
}

TEST_F(ParticleSystemTest, APartThatIsSwitchedOffDoesNotKeepItsEffectAlive) {
    const auto effect = Make(R"("loop": false, "destroyWhenDone": true)");
    // This system loops, so it would hold the effect back for good if FinishIfDone asked for
    // Playing alone.
    effect->object->Add("Smoke").Add<ParticleSystem>().SetEnabled(false);
    effect->Play();
    scene.Play(3);
    EXPECT_FALSE(effect);
}

TEST_F(ParticleSystemTest, InWorldSpaceParticlesStayBehind) {
    scene.Load(R"({ "Camera": { "background": "#000000" } })");
    const std::string settings = R"("playsAtOnce": false, "lifetime": 2, "spread": 0, "speed": 2, "size": 0.5, )";
    const auto carried = Make(settings + R"("colors": ["#FF0000"])");
    // After 1 of 2 seconds the color lies between the second and the third, both green. The
    // particle has risen by 2 from where it was emitted.
    const auto left = Make(settings + R"("worldSpace": true, "colorOverLife": ["#FFFFFF", "#00FF00", "#00FF00", "#FFFFFF"])");
    for (const auto& system : {carried, left}) {
        system->Emit();
        system->object->position = {3, 0};
    }
    scene.Play(1);
    const auto colorAt = [&](Vector at) { return scene.Get<Screen>().ColorAt(Camera::Main()->WorldToScreen(at)); };
    EXPECT_EQ(colorAt({3, 2}), Color::Hex(0xFF0000));
    EXPECT_EQ(colorAt({0, 2}), Color::Hex(0x00FF00));
}

TEST_F(ParticleSystemTest, SystemsOfARandomAgeDoNotPulseAsOne) {
    std::set<int> counts;
    for (int i = 0; i < 8; ++i) {
        const auto system = Make(R"("randomAge": true, "duration": 5, "lifetime": 9)");
        // No time of its own, but the random head start is still taken. At a rate of 10 it gives
        // up to 50 particles, and none dies before 9 seconds.
        system->Advance(0);
        counts.insert(system->Count());
    }
    EXPECT_GT(counts.size(), 3u);
}

TEST_F(ParticleSystemTest, NoNumberHangsTheFrame) {
    // In turn these meet the limit on particles, the longest advance, the same cap on a head
    // start, and the most particles that any limit allows.
    for (const char* settings : {R"("rate": 2e9)", R"("timeScale": 2e9)", R"("prewarm": true, "lifetime": 2e9)",
                                 R"("limit": 2000000000, "bursts": [{"at": 0, "count": 2000000000}])"}) {
        const auto system = Make(settings);
        scene.Frame();
        EXPECT_GT(system->Count(), 0) << settings;
        system->object->Destroy();
    }
}

TEST_F(ParticleSystemTest, AnActiveMagnetDrawsThemIntoTheSinkWhereTheyDie) {
    const Ref<Object> top = scene.Load(R"({ "children": [
        { "name": "Hole", "at": [4, 1], "CircleCollider": { "radius": 0.5 }, "children": [{ "name": "Magnet", "active": false }] },
        { "at": [-1, 0], "rotation": 90, "ParticleSystem": { "rate": 0, "loop": false, "bursts": [{ "count": 5 }], "speed": 0,
                                                             "lifetime": 60, "magnet": "/Hole/Magnet", "sink": "/Hole" } }] })");
    // Without speed or an active magnet the five stay where they were born. Then a pull of 10
    // covers the 4.6 units to the sink's rim in about a second, and only the sink can end them, as
    // they live for 60.
    scene.Play(3);
    EXPECT_EQ(top->FindBelow<ParticleSystem>()->Count(), 5);
    top->At("Hole/Magnet")->SetActive(true);
    scene.Play(3);
    EXPECT_EQ(top->FindBelow<ParticleSystem>()->Count(), 0);
}

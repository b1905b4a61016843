#pragma once

#include <functional>
#include <string>
#include <vector>

#include "world/operatives/OperativeRole.h"
#include "world/paths/PathTarget.h"
#include "world/stations/InteractionType.h"

class Actor;
class Customer;
class Mechanics;
class Operative;
class SkeletonRenderer;
class SpriteRenderer;

enum class PostInteractionTargetBehaviour { Always, OnSuccess, WhenIdle };

// Somebody else in the scene who works along with the operative.
struct OperativeHelper {
    std::string actorName;
    std::string interactionAnimation, postInteractionAnimation;

    static void Describe(Class<OperativeHelper>& table);
};

// A station that an operative walks to and works at. What the work does is up to the `Mechanics` on its object, or
// to a subclass. It blinks while a job for it is lined up.
class OperativeTarget : public PathTarget {
public:
    // Sends the operative whose business it is when that player taps the station. Every player but the first leads the
    // first helper, except to a guest whose order names who has to bring it.
    void OnBubbleCicked(int playerIndex = 0);
    Operative* Worker(int playerIndex = 0) const;
    bool IsWorking() const { return _working; }

    void StartBlinking();
    void StopBlinking() { _blink = false; }
    bool IsBlinking() const { return _blink; }

    void PlayInteractionAnimation(PathWalker* walker, std::string_view animationName) const;  // facing the station
    static Actor* GetHelpingActor(std::string_view actorName);

    void Interact(PathWalker& walker, Callback onFinish) override;  // the operative has arrived
    virtual OperativeRole Role() const { return operativeRole; }    // who works here now
    virtual OperativeTarget* GetTarget() { return this; }           // where a job for this station leads
    virtual void OnTargetAdded();                                   // a guest here is patient from now on
    void OnJobEnded(const Operative& worker);                       // and loses hearts again, if it still waits
    void Abandon();                                                 // nothing comes of the work that is under way

    OperativeRole operativeRole = OperativeRole::Main;
    std::string interactionAnimation;  // empty: "work"
    float customWorkTime = 0;          // seconds; 0: the level's work time
    bool useStorySpeed = false;
    bool ignoreAmbientAfterInteraction = false;
    std::vector<OperativeHelper> mainOperativeHelpers;

    bool forcePulseOnClick = false;  // the whole station pulses, and not its items
    float blinkSpeed = 3;            // half cycles a second
    float blinkStrength = .5f;
    bool forceBlinking = false;  // scene files may set it, but only jobs make it blink

    bool hideWhileWorking = false;  // its own sprite, and those below
    std::vector<Ref<SpriteRenderer>> otherObjectsToHideWhileWorking;
    bool disappearAfterInteraction = false;

    Ref<PathTarget> targetToUnlock;  // its object is switched on after the work
    float unlockDelay = 0;

    Ref<OperativeTarget> postInteractionTarget;  // where the operative goes next, before all else
    PostInteractionTargetBehaviour postInteractionTargetBehaviour = PostInteractionTargetBehaviour::Always;
    bool ignoreLockForPostInteractionTaret = false;

    InteractionType interactionType = InteractionType::Default;  // of the present or the last visit
    Ref<Operative> operative;                                    // who works here, or did last

    static void Describe(Class<OperativeTarget>& table);

protected:
    void OnDeactivated() override;

    virtual Routine Interaction(Ref<Operative> worker, Callback onFinish, Ref<Mechanics> mechanics);
    virtual Routine UnlockNextTarget();
    virtual std::vector<SpriteRenderer*> GetSpriteRenderersToBlink();
    virtual std::vector<SkeletonRenderer*> GetMeshRenderersToBlink();

    static void AddFigure(std::vector<SkeletonRenderer*>& figures, Object& owner);

    // Steps of a visit that the kinds of station share.
    Customer* Guest() const;  // at the place on this object
    void RecordVisit() const;
    void StopBlinkingUnlessDue(const Operative& worker);
    void ReportInteraction(InteractionType type);
    void PlayWorkAnimation(PathWalker* walker, std::string_view usual = "work") const;
    float WorkTime(std::string_view parameter) const;
    void HideForWork();
    void ShowAfterWork();
    void AdvanceStage() const;
    void Disappear() const;
    void HandlePostInteractionTarget(InteractionType type, bool breakLock = false);

    bool _working = false;

private:
    struct Tint {
        Ref<SpriteRenderer> sprite;
        Color color;
    };

    Mechanics* FindMechanics() const;

    // OperativeTarget.Blink.cpp
    Routine Blink();
    void RestoreColors();

    RoutineHandle _interaction;
    Ref<Customer> _patientGuest;  // whose hearts a job for this station has stopped
    bool _blink = false;
    RoutineHandle _blinking;
    std::vector<Tint> _blinkingSprites;  // with the colours that they get back
    std::vector<Ref<SkeletonRenderer>> _blinkingFigures;
    std::vector<Ref<SpriteRenderer>> _hiddenForWork;
};

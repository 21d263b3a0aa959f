using System.Collections;
using static Tamberlyn.Game.DriveArguments;

namespace Tamberlyn.Game;

/// <summary>Fighting and hunting.</summary>
sealed partial class Autopilot
{
    /// <summary>An enemy that comes closer than this interrupts other work, in blocks.</summary>
    const float ThreatDistance = 6;
    const float MaxMeleeDistance = 2.5f;
    const float FightTimeoutSeconds = 60, HuntTimeoutSeconds = 30;

    /// <summary>After standing still for this long on the way to a target, the player looks for a way around.</summary>
    const float MaxBlockedSeconds = 0.7f;

    bool isFighting;

    static IEnumerable<Agent> Agents => CreatureSystem.AllActiveCreatures.Cast<Agent>().Concat(CharacterSystem.AllActiveCharacters).Where(static agent => agent is { isDead: false, HasEntity: true });

    /// <summary>The nearest enemy that is after the player and close.</summary>
    static Agent? FindThreat() => Agents.Where(static agent => agent.nearPlayer == Player && agent.madTime > 0 && IsDangerous(agent) && GetDistance(agent) < ThreatDistance).MinBy(GetDistance);

    static bool IsDangerous(Agent agent) => agent switch { Creature creature => creature.IsDangerous(), Character character => character.IsDangerous(), _ => false };

    static float GetDistance(Agent agent) => Vector3.Distance(agent.Position, Player.Transform.Position);

    /// <summary>Fights whatever threatens the player. Null if nothing does.</summary>
    IEnumerator? Defend() => !isFighting && FindThreat() is { } enemy ? Fight(enemy) : null;

    /// <summary>Fights the nearest enemy that is after the player.</summary>
    public IEnumerator FightNearest() => Fight(Agents.Where(IsDangerous).MinBy(GetDistance) ?? throw new DriveException("there is no enemy"));

    /// <param name="isPrey">Lets it go when it flees into the water.</param>
    IEnumerator Fight(Agent target, bool isPrey = false)
    {
        isFighting = true;
        StopWalking();
        SetButton(0, false);
        if (Carried.Where(static slot => slot.baseData is ItemWeaponData { hitDamage: > 1, hitDelay: > 0 }).MaxBy(static slot => GetDamagePerSecond(slot.baseData!)) is { } weapon)
            yield return HoldSlot(weapon);
        var (deadline, lastMoved, lastPosition) = (Time.Now + (isPrey ? HuntTimeoutSeconds : FightTimeoutSeconds), Time.Now, Player.Transform.Position);
        var aimHeight = 1f;
        while (target is { isDead: false, HasEntity: true } && !(isPrey && target.IsInWater) && Time.Now < deadline)
        {
            FailIfDead();
            yield return view.LookAt(target.Position + Vector3.UnitY * target.Size.Y * aimHeight);
            var isInReach = GetAimed().isHitEntity;
            // Behind a low gap, only its legs can be hit.
            aimHeight = isInReach ? aimHeight : aimHeight == 1 && GetDistance(target) < MaxMeleeDistance ? 0.3f : 1;
            var isWalking = !isInReach && GetHorizontalDistance(target.Position, Player.Transform.Position) > 1;
            SetButton(0, isInReach);
            SetKey(Key.W, isWalking);
            SetKey(Key.LeftShift, isWalking);
            SetKey(Key.Space, Player.stateData.isSwim || isWalking && Time.Now > lastMoved + MaxBlockedSeconds / 2);
            if (!isWalking || GetHorizontalDistance(lastPosition, Player.Transform.Position) > 0.5f)
                (lastMoved, lastPosition) = (Time.Now, Player.Transform.Position);
            if (Time.Now < lastMoved + MaxBlockedSeconds)
                continue;
            StopWalking();
            yield return TryWalkTo(feet => IsNear(feet, target), [GetCell(target)], maxSteps: 8);
            lastMoved = Time.Now;
        }
        StopWalking();
        SetButton(0, false);
        isFighting = false;
    }

    static float GetDamagePerSecond(BaseData data) => data is ItemWeaponData weapon ? weapon.hitDamage / weapon.hitDelay : 0;
}

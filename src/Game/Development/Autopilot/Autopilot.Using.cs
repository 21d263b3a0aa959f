using System.Collections;
using static Tamberlyn.Game.DriveArguments;

namespace Tamberlyn.Game;

/// <summary>Aiming precisely and clicking with the right button, as for doors, beds and stations.</summary>
sealed partial class Autopilot
{
    const float AimingTimeoutSeconds = 5;
    const int MaxStands = 12;

    /// <summary>An animal that stands before the crosshair for longer is killed. In a small room, there is no other way past it.</summary>
    const float MaxObstructedSeconds = 2;

    /// <summary>The crosshair has reached its target.</summary>
    bool isAimed;

    /// <summary>Right-clicks the nearest block of the kind.</summary>
    public IEnumerator Use(BlockData block)
    {
        yield return CloseWindows();
        var cells = FindBlocks([(ushort)block.id]);
        if (cells.Count == 0)
            throw new DriveException($"there is no {block.Name} near {PlayerCell}");
        yield return WalkToAim(eyes => cells.Where(cell => Vector3.DistanceSquared(eyes, cell) < 16).Select(cell => FindAim(eyes, cell)).FirstOrDefault(static aim => aim is not null),
            hit => hit.interactedBlockData == block, cells, block.Name);
        yield return RunLines($"click right");
    }

    /// <summary>Right-clicks a block within reach.</summary>
    IEnumerator UseAt(Vector3Int cell)
    {
        var name = $"{Terrain.GetBlock(cell)?.Name} at {cell}";
        yield return Aim(eyes => FindAim(eyes, cell), hit => hit.blockDestroyPos == cell);
        yield return isAimed ? RunLines($"click right") : throw new DriveException($"{name} can't be aimed at from {PlayerCell}");
    }

    /// <summary>Walks to where something can be aimed at, and aims at it.</summary>
    /// <param name="findAim">The point to aim at from the given position of the eyes, or null if it can't be seen from there.</param>
    /// <param name="isRight">Whether a click would have the intended effect.</param>
    IEnumerator WalkToAim(Func<Vector3, Vector3?> findAim, Func<HitInfo, bool> isRight, IReadOnlyList<Vector3Int> targets, string name, bool canDig = true)
    {
        // Out of the way first, also because the player's aim ignores a plant at its own feet.
        if (targets.Contains(PlayerCell))
            yield return TryWalkTo(feet => !targets.Contains(feet) && !targets.Contains(feet + Vector3Int.Up), targets, canDig);
        var triedStands = new HashSet<Vector3Int>();
        for (var attempt = 0; attempt < MaxStands; attempt++)
        {
            yield return TryWalkTo(feet => !triedStands.Contains(feet) && !Terrain.IsWater(feet) && !targets.Contains(feet) && !targets.Contains(feet + Vector3Int.Up) && findAim(GetEyes(feet)) is not null, targets, canDig);
            if (!isAtGoal && triedStands.Count == 0)
                throw new DriveException($"{name} can't be reached from {PlayerCell}");
            if (isAtGoal)
                yield return Aim(findAim, isRight);
            if (isAtGoal && isAimed)
                yield break;
            // There may be a single place to stand, where the aim failed only because somebody was in the way.
            if (isAtGoal)
                triedStands.Add(PlayerCell);
            else
                triedStands.Clear();
        }
        throw new DriveException($"{name} can't be aimed at from {PlayerCell}");
    }

    /// <summary>Turns until the crosshair is where it should be, which can take several attempts while the player still moves or somebody is in the way.</summary>
    IEnumerator Aim(Func<Vector3, Vector3?> findAim, Func<HitInfo, bool> isRight)
    {
        isAimed = false;
        var (deadline, lastClear) = (Time.Now + AimingTimeoutSeconds, Time.Now);
        while (Time.Now < deadline)
        {
            yield return Defend();
            if (findAim(ViewControl.View.Position) is { } aim)
                yield return view.LookAt(aim);
            else
                yield return MoveToCenter();
            var (position, hit) = (ViewControl.View.Position, GetUsable());
            yield return null;
            isAimed = !hit.isHitEntity && isRight(hit) && position == ViewControl.View.Position;
            if (isAimed)
                yield break;
            if (!hit.isHitEntity)
                lastClear = Time.Now;
            if (Time.Now < lastClear + MaxObstructedSeconds || !CreatureEntity.TryGetCreature(hit.Target, out var animal) || animal.creature.IsOwnedBy(Player))
                continue;
            yield return Fight(animal.creature);
            (deadline, lastClear) = (Time.Now + AimingTimeoutSeconds, Time.Now);
        }
    }

    /// <summary>Steps closer to the middle of the player's cell, for which routes are planned.</summary>
    IEnumerator MoveToCenter()
    {
        const float Tolerance = 0.08f;
        const int MaxTaps = 12;
        for (var tap = 0; tap < MaxTaps && (PlayerCell - Player.Transform.Position) is var offset && GetHorizontalDistance(offset, default) > Tolerance; tap++)
        {
            yield return view.TurnTo(new(ViewControl.GetAngles(offset).X, -10));
            yield return RunLines($"key W 0.03\nwait 0.1");
        }
    }

    static string DescribeAim() => GetUsable() is var hit && hit.isHitEntity ? $"{hit.Target?.Name} is in the way"
        : $"the crosshair is on {(hit.isHitBlock ? $"{Terrain.GetBlock(hit.blockDestroyPos)?.Name} at {hit.blockDestroyPos}" : "nothing")}, and the hand holds {Local.HandData?.Name ?? "nothing"}";

    /// <summary>What a hit would meet.</summary>
    static HitInfo GetAimed() => Local.Actions.GetHitInfo(new Ray(ViewControl.View.Position, ViewControl.View.Forward));

    /// <summary>What a click that uses something would meet.</summary>
    static HitInfo GetUsable() => Local.Actions.GetUseInfo(new Ray(ViewControl.View.Position, ViewControl.View.Forward));
}

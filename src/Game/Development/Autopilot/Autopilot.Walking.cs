using System.Collections;
using static Tamberlyn.Game.DriveArguments;

namespace Tamberlyn.Game;

/// <summary>Walking to a place, digging through what is in the way.</summary>
sealed partial class Autopilot
{
    const int MaxRoutes = 25;
    const float ArrivalDistance = 0.3f;
    const float StepTimeoutSeconds = 2.5f;
    const float MaxWalkingTurn = 50;

    RouteFinder Routes => field ??= new(GetDigSeconds);

    /// <summary>The last step has reached its cell.</summary>
    bool hasArrived;

    /// <summary>The last walk has reached its goal.</summary>
    bool isAtGoal;

    /// <summary>Where routes begin. They lead over the surface of water, but a swimmer's feet may hang one cell lower.</summary>
    static Vector3Int RouteStart => Player.stateData.isSwim && Terrain.IsSurfaceOfWater(PlayerCell + Vector3Int.Up) ? PlayerCell + Vector3Int.Up : PlayerCell;

    public IEnumerator WalkTo(Vector3Int cell) => WalkTo(feet => feet == cell, [cell], $"{cell}");

    IEnumerator WalkTo(Func<Vector3Int, bool> isGoal, IReadOnlyList<Vector3Int> targets, string name, bool canDig = true)
    {
        yield return TryWalkTo(isGoal, targets, canDig);
        if (!isAtGoal)
            throw new DriveException($"{name} can't be reached from {PlayerCell}");
    }

    /// <summary>Walks until <see cref="isAtGoal"/> is true, or there is no way.</summary>
    /// <param name="isGoal">Whether the feet are where they should be.</param>
    /// <param name="targets">Places that the goal lies near to.</param>
    /// <param name="canDig">Whether blocks may be broken on the way.</param>
    /// <param name="maxSteps">Stops earlier, to follow something that moves.</param>
    IEnumerator TryWalkTo(Func<Vector3Int, bool> isGoal, IReadOnlyList<Vector3Int> targets, bool canDig = true, int maxSteps = int.MaxValue)
    {
        yield return CloseWindows();
        Routes.ForgetAvoided();
        for (var attempt = 0; attempt < MaxRoutes; attempt++)
        {
            yield return WaitUntil(static () => Player.stateData is { isGrounded: true } or { isSwim: true }, 3);
            if (Player.stateData.isSwim && !Terrain.IsSurfaceOfWater(RouteStart))
            {
                SetKey(Key.Space, true);
                yield return WaitUntil(static () => !Player.stateData.isSwim || Terrain.IsSurfaceOfWater(RouteStart), 8);
            }
            var from = RouteStart;
            isAtGoal = isGoal(from);
            if (isAtGoal || Routes.Find(from, isGoal, targets, canDig) is not { } route)
                yield break;
            foreach (var to in route.Take(maxSteps))
            {
                yield return Defend();
                yield return ClearStep(from, to);
                yield return Step(to);
                if (!hasArrived)
                {
                    Routes.Avoid(from, to);
                    break;
                }
                from = to;
            }
            StopWalking();
            if (hasArrived && maxSteps < int.MaxValue)
                yield break;
        }
    }

    /// <summary>Who does something else while swimming sinks and drowns.</summary>
    IEnumerator? LeaveWater() => Player.stateData.isSwim ? TryWalkTo(static feet => !Terrain.IsWater(feet), [PlayerCell], canDig: false) : null;

    IEnumerator ClearStep(Vector3Int from, Vector3Int to)
    {
        foreach (var cell in RouteFinder.GetCellsToClear(from, to))
            if (!Terrain.IsFree(cell) && !Terrain.IsWater(cell))
            {
                StopWalking();
                yield return Terrain.IsClosedDoor(cell) ? ToggleDoor(cell) : TryBreak(cell);
            }
        // An open door leaves little room beside it.
        if (Terrain.IsOpenDoor(to) || Terrain.IsOpenDoor(from))
        {
            StopWalking();
            yield return MoveToCenter();
        }
    }

    /// <summary>Walks to the center of a cell beside the player. Keeps the forward key down, so that the next step continues smoothly.</summary>
    IEnumerator Step(Vector3Int to)
    {
        hasArrived = false;
        for (var deadline = Time.Now + StepTimeoutSeconds; Time.Now < deadline;)
        {
            var offset = (Vector3)to - Player.Transform.Position;
            var isSwimming = Player.stateData.isSwim;
            if (GetHorizontalDistance(offset, default) < ArrivalDistance && (isSwimming || PlayerCell.Y == to.Y))
            {
                hasArrived = true;
                yield break;
            }
            var turn = ViewControl.GetTurnTo(new(ViewControl.GetAngles(offset).X, 0)).X;
            SetKey(Key.Space, isSwimming || PlayerCell.Y < to.Y);
            if (MathF.Abs(turn) > MaxWalkingTurn)
                SetKey(Key.W, false);
            if (MathF.Abs(turn) > 4)
                yield return view.TurnTo(new(ViewControl.GetAngles(offset).X, -10));
            SetKey(Key.W, true);
            yield return null;
        }
    }

    void StopWalking()
    {
        SetKey(Key.W, false);
        // Who stops in the water sinks and drowns.
        SetKey(Key.Space, Player.stateData.isSwim);
        SetKey(Key.LeftShift, false);
    }
}

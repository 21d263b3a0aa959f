namespace Tamberlyn.Game;

/// <summary>Guidance for placing a door: to the gap in the player's wall.</summary>
public sealed partial class QuestGuidance
{
    const float DoorwayCheckSeconds = 0.5f;

    Vector3Int? doorway;
    float nextDoorwayCheckTime;

    /// <summary>The doorway in which the ghost of a door is shown, or null.</summary>
    internal Vector3Int? ShownDoorway => GetGhost(BlockDataBase.DoorID) == doorway ? doorway : null;

    /// <summary>The doorway that the guidance leads to, or null if there is none in reach.</summary>
    Vector3Int? FindDoorway(Vector3Int center)
    {
        if (Time.Now < nextDoorwayCheckTime)
            return doorway;
        nextDoorwayCheckTime = Time.Now + DoorwayCheckSeconds;
        var nearest = DoorwayFinder.FindNearest(center, blockSearchDistanceInBlocks);
        if (doorway is not { } marked || nearest is not { } other || !DoorwayFinder.IsDoorway(marked) || !IsStillNear(marked, other, center))
            doorway = nearest;
        return doorway;
    }
}

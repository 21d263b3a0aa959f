/*
 * Gives outside callers access to the local player's parts, cameras and move states, mostly by
 * forwarding to the object that owns them. The quest members yield null while there is no quest
 * marker. The nested fishing code measures water by walking from one source cell to the next, with
 * a visited set that both prevents loops and serves as the volume count.
 */
namespace Tamberlyn.Game;

public sealed partial class LocalPlayer
{
    public Inventory GetInventory() => Inventory;

    public Equipment GetEquipment() => Equipment;

    public QuickBar GetQuickBar() => QuickBar;

    public PlayerInterface? GetInterface() => playerInterface;

    /// <summary>Pitches the view towards a cell without turning the body.</summary>
    public void RotateTo(Vector3Int target)
    {
        rotation.PitchTowards(target);
        Rotate();
    }

    public Transform? cameraTransform => cameras.Eyes;

    public Camera? camera3rdView => cameras.ThirdPerson;

    public bool isFront => cameras.IsFront;

    public void TurnIntoLPC(byte id) => NetworkManager.TurnPlayerInto(Entity, id);

    public void SetMoveStateWalk() => SetMoveState(PlayerMoveState.Walk);

    public void SetMoveStateSwim() => SetMoveState(PlayerMoveState.Swim);

    public Transform? questTargetCameraPivot => questMarker?.CameraPivot;

    public PortraitCamera? questCamera => questMarker?.Portrait;
}

public sealed partial class LocalPlayer
{
    public sealed partial class FishingInteraction
    {
        /// <summary>Measures a body of water along one path of source cells that prefers to go down, until both thresholds are reached.</summary>
        public static (int Depth, int Volume) AnalizeWater(Vector3Int start, int thresholdDepth, int thresholdVolume)
        {
            var visited = new HashSet<Vector3Int>();
            var depth = 0;
            // A start cell that is not source water skips the loop and gives (0, 0). The walk also
            // ends when the current cell has no unvisited source neighbor; it does not go back to
            // try side branches.
            for (var next = IsSourceWater(start) ? start : default(Vector3Int?); next is { } cell; next = GetNotVisitedNeightbour(cell, visited))
            {
                visited.Add(cell);
                // Counts the start cell as depth 1: from Y 10 down to Y 8 gives 10 - 8 + 1 = 3.
                depth = start.Y - cell.Y + 1;
                if (visited.Count >= thresholdVolume && depth >= thresholdDepth)
                    break;
            }
            return (depth, visited.Count);
        }

        static bool IsSourceWater(Vector3Int cell) => BlockProvider.Get(cell) == BlockDataBase.WaterID && BlockProvider.IsWaterSource(cell);

        static Vector3Int? GetNotVisitedNeightbour(Vector3Int cell, HashSet<Vector3Int> visited)
        {
            // The order of the offsets decides the path, because the first match is taken.
            foreach (var offset in _directionFacesDownFirst)
                if (!visited.Contains(cell + offset) && IsSourceWater(cell + offset))
                    return cell + offset;
            return null;
        }
    }
}

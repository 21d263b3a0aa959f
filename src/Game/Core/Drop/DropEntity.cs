namespace Tamberlyn.Game;

/// <summary>A dropped item that players can pick up.</summary>
public sealed partial class DropEntity : Component
{
    /// <summary>Spawns the slot's contents as a drop. Master only. With a negative delay it can be picked up immediately.</summary>
    public static void Spawn(Slot slot, Vector3 position, float takeDelay, bool isRandom) { }
}

namespace Tamberlyn.Game;

/// <summary>Something that lies in the world for a player to pick up.</summary>
public sealed partial class DropEntity : Component
{
    /// <summary>Drops a slot at a place; on the master. A negative delay means that anyone may take it at once.</summary>
    public static void Spawn(Slot slot, Vector3 position, float takeDelay, bool isRandom) { }
}

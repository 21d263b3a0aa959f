namespace Tamberlyn.Game;

/// <summary>Breaking free from another player's rod.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>A dragged player breaks free with any movement input.</summary>
    void BreakDraggingSelfLPC()
    {
        if (Entity.involuntaryMoved.IsMoved)
            Entity.BreakDraggingPlayerLPC();
    }
}

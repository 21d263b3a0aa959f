namespace Tamberlyn.Game;

/// <summary>The local player's screens in the world.</summary>
public sealed partial class PlayerInterface : Component
{
    public QuickbarView? quickbarView;
}

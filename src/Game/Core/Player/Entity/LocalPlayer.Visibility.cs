namespace Tamberlyn.Game;

/// <summary>Changes of what the other peers see of the player.</summary>
public sealed partial class LocalPlayer
{
    public void BecomeVisibleLPC() => Entity.RPC_SetVisible(true);

    public void BecomeInvisibleLPC() => Entity.RPC_SetVisible(false);
}

namespace Tamberlyn.Game;

/// <summary>What the player earns.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>Awards experience in survival mode only.</summary>
    public void AddExpirience(int value)
    {
        if (value != 0 && WorldEntity.Instance is { mode: WorldMode.Survival })
            Entity.RecievePlayerExpLPC(value);
    }
}

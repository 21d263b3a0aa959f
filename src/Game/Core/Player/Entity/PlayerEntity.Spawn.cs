using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Gives every copy of the player its initial stats.</summary>
public sealed partial class PlayerEntity
{
    [RemoteCall(To.Others, From = From.Owner, Rate = Rate.Action)]
    internal partial void Rpc_Initialize(int health, int thirst, int hunger, int air, [InRange(0, int.MaxValue)] int experience);

    void OnRpc_Initialize(int health, int thirst, int hunger, int air, int experience) => SetStats(health, thirst, hunger, air, experience);

    /// <summary>The values come from a save or another peer, so they are clamped.</summary>
    internal void SetStats(int health, int thirst, int hunger, int air, int experience)
    {
        stateData.health = Math.Clamp(health, 0, configData.maxHealth);
        (stateData.thirst, stateData.hunger) = (Math.Clamp(thirst, 0, PlayerStateData.Full), Math.Clamp(hunger, 0, PlayerStateData.Full));
        (stateData.air, stateData.exp) = (Math.Clamp(air, 0, configData.drowning.absoluteAirValue), Math.Max(experience, 0));
        UpdateLevel();
    }
}

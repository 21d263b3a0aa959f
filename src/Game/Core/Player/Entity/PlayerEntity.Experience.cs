using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Awards of experience, which every peer adds to its copy, and what a new level causes.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Raised on every peer with the new stored level, once per award.</summary>
    public event Action<int>? LevelChanged;

    PlayerExperience experience => field ??= new(stateData) { LeveledUp = OnLevelUp };

    public float ExpCoefficient { get => experience.Coefficient; set => experience.Coefficient = value; }

    public int GetLevel() => experience.Level;

    /// <summary>What an attacker earns for killing this player.</summary>
    public int GetExpirienceForKill() => 10;

    public void RecievePlayerExpLPC(int exp) => RPC_RecievePlayerExpRPC((int)(ExpCoefficient * exp));

    void UpdateLevel() => experience.UpdateLevel();

    [RemoteCall(To.All, From = From.OwnerOrMaster, Rate = Rate.Frequent)]
    private partial void RPC_RecievePlayerExpRPC([InRange(0, int.MaxValue)] int exp);

    void OnRPC_RecievePlayerExpRPC(int exp) => experience.Add(exp);

    void OnLevelUp(int newLevel)
    {
        if (WorldEntity.Instance is { mode: WorldMode.Survival } && Local?.playerInterface is { } hub)
        {
            hub.playerStatsView.ShowLevelParticles();
            PublicMessageView.Instance?.SendChatMessage(LocalizationManager.GetLocalizeData().levelUp, ChatLineType.Success);
        }
        SafeEvent.Raise(LevelChanged, newLevel);
    }
}

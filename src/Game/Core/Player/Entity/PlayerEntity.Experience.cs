using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Experience and levels. Every peer adds the same awards to its copy.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Raised on every peer with the new stored level, once per award.</summary>
    public event Action<int>? LevelChanged;

    /// <summary>Multiplies earned experience.</summary>
    public float ExpCoefficient { get; set; } = 1;

    /// <summary>The level that players see, which starts at 1.</summary>
    public int GetLevel() => stateData.level + 1;

    /// <summary>What an attacker earns for killing this player.</summary>
    public int GetExpirienceForKill() => 10;

    /// <summary>Awards experience in survival mode only.</summary>
    public void AddExpirience(int value)
    {
        if (value != 0 && WorldEntity.Instance is { mode: WorldMode.Survival })
            RecievePlayerExpLPC(value);
    }

    public void RecievePlayerExpLPC(int exp) => RPC_RecievePlayerExpRPC((int)(ExpCoefficient * exp));

    /// <summary>Raises the level to match the experience, without an event. It never lowers it.</summary>
    public void UpdateLevel()
    {
        var thresholds = LevelDatabase.Instance?.expToLevel ?? [];
        while (stateData.level < thresholds.Length && stateData.exp >= thresholds[stateData.level])
            stateData.level++;
    }

    [RemoteCall(To.All, From = From.OwnerOrMaster)]
    private partial void RPC_RecievePlayerExpRPC(int exp);

    void OnRPC_RecievePlayerExpRPC(int exp)
    {
        if (exp <= 0)
            return;
        stateData.exp = (int)Math.Min((long)stateData.exp + exp, int.MaxValue);
        var previousLevel = stateData.level;
        UpdateLevel();
        if (stateData.level != previousLevel)
            OnLevelUp(stateData.level);
    }

    void OnLevelUp(int newLevel)
    {
        if (WorldEntity.Instance is { mode: WorldMode.Survival } && playerInterface.Exists())
        {
            playerInterface.playerStatsView.ShowLevelParticles();
            PublicMessageView.Instance?.SendChatMessage(LocalizationManager.GetLocalizeData().levelUp, ChatLineType.Success);
        }
        SafeEvent.Raise(LevelChanged, newLevel);
    }
}

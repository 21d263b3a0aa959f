using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game;

/// <summary>Healing, god mode, and what a hit does to the player beyond the loss of health.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>Seconds after a hit within which the next one belongs to the same attack.</summary>
    const float AttackSeconds = 5;

    float attackEnd;

    public void HealPlayerLPC() => HealPlayerLPC(Entity.configData.maxHealth);

    public void HealPlayerLPC(int value)
    {
        if (NetworkManager.IsReadyForRPC(Entity))
            Entity.RPC_HealPlayer(value);
    }

    internal void ReactToHit(string attackerName, int damage, Vector3 kick, DamagerSource damagerSource)
    {
        if (damage > 0)
            playerInterface.takeDamageView.Blink();
        // Hunger, fire and the like leave time to finish at a window, and whoever opens one during an attack means it.
        if (damage > 0 && damagerSource != DamagerSource.Self)
        {
            if (Time.Now >= attackEnd)
                playerInterface.CloseAllWindows();
            attackEnd = Time.Now + AttackSeconds;
        }
        if (restInBedInteraction.IsResting)
            restInBedInteraction.StandUp();
        if (Entity.stateData.IsDead)
            Die(attackerName, damagerSource);
        else
            controller.TryKick(kick);
    }
}

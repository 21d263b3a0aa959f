/*
 * The kinds of power-up, each changing one aspect of the player in Activate and undoing it in
 * Deactivate. Most scale a number by ValueMultiplier and later divide by the same factor, so the
 * calls must come in pairs with Value unchanged between them. AbstractPowerUp.Read finds these
 * classes by name and demands a Value above -1, which keeps the divisor above 0.
 */
namespace Tamberlyn.Game;

// Each player has its own PlayerConfigData, so a boost ends with the player.

public sealed class BlockBreakPowerUp : AbstractPowerUp
{
    /// <summary>
    /// With a Value of 0.5, a coefficient of 1 becomes 1.5 and returns to 1 afterwards.
    /// </summary>
    public override void Activate(LocalPlayer player) => player.Actions.MiningCoefficient *= ValueMultiplier;

    public override void Deactivate(LocalPlayer player) => player.Actions.MiningCoefficient /= ValueMultiplier;
}

public sealed class DamagePowerUp : AbstractPowerUp
{
    /// <summary>
    /// Multiplying rather than assigning lets boosts of the same coefficient overlap and end in
    /// either order.
    /// </summary>
    public override void Activate(LocalPlayer player) => player.Actions.DamageCoefficient *= ValueMultiplier;

    public override void Deactivate(LocalPlayer player) => player.Actions.DamageCoefficient /= ValueMultiplier;
}

public sealed class EndurancePowerUp : AbstractPowerUp
{
    public override void Activate(LocalPlayer player) => player.Entity.configData.drowning.absoluteAirValue = (int)(player.Entity.configData.drowning.absoluteAirValue * ValueMultiplier);

    public override void Deactivate(LocalPlayer player) => player.Entity.configData.drowning.absoluteAirValue = (int)(player.Entity.configData.drowning.absoluteAirValue / ValueMultiplier);
}

public sealed class ExpPowerUp : AbstractPowerUp
{
    /// <summary>
    /// Assigned, not multiplied: a second activation replaces the first, and deactivating goes back
    /// to 1 whatever was set before.
    /// </summary>
    public override void Activate(LocalPlayer player) => player.Entity.ExpCoefficient = ValueMultiplier;

    public override void Deactivate(LocalPlayer player) => player.Entity.ExpCoefficient = 1;
}

public sealed class FeatherFallPowerUp : AbstractPowerUp
{
    /// <summary>
    /// Gravity is divided, so a larger Value means a slower fall: 1 gives a multiplier of 2 and
    /// half the gravity. The flag is set along with it and cleared in Deactivate.
    /// </summary>
    public override void Activate(LocalPlayer player) => (player.IsFeatherFall, player.Entity.configData.gravity) = (true, player.Entity.configData.gravity / ValueMultiplier);

    public override void Deactivate(LocalPlayer player) => (player.IsFeatherFall, player.Entity.configData.gravity) = (false, player.Entity.configData.gravity * ValueMultiplier);
}

public sealed class JumpPowerUp : AbstractPowerUp
{
    /// <summary>
    /// Scales the height of the jump, not its speed: a Value of 1 doubles the height.
    /// </summary>
    public override void Activate(LocalPlayer player) => player.Entity.configData.jumpHeight *= ValueMultiplier;

    public override void Deactivate(LocalPlayer player) => player.Entity.configData.jumpHeight /= ValueMultiplier;
}

public sealed class SpeedUpPowerUp : AbstractPowerUp
{
    public override void Activate(LocalPlayer player) => player.Entity.configData.walkSpeed *= ValueMultiplier;

    public override void Deactivate(LocalPlayer player) => player.Entity.configData.walkSpeed /= ValueMultiplier;
}

public sealed class SwimSpeedPowerUp : AbstractPowerUp
{
    public override void Activate(LocalPlayer player) => player.Entity.configData.swimSpeed *= ValueMultiplier;

    public override void Deactivate(LocalPlayer player) => player.Entity.configData.swimSpeed /= ValueMultiplier;
}

public sealed class VampirismPowerUp : AbstractPowerUp
{
    /// <summary>
    /// Takes Value itself, not the multiplier, because 0 stands for no vampirism here.
    /// </summary>
    public override void Activate(LocalPlayer player) => player.Actions.VampirismCoefficient = Value;

    public override void Deactivate(LocalPlayer player) => player.Actions.VampirismCoefficient = 0;
}

public sealed class RegenPowerUp : AbstractPowerUp
{
    public override void Activate(LocalPlayer player)
    {
        // Acts once, on health, thirst and hunger, so Deactivate has nothing to take back.
        player.HealPlayerLPC();
        player.Entity.stateData.thirst = player.Entity.stateData.hunger = PlayerStateData.Full;
    }

    public override void Deactivate(LocalPlayer player) { }
}

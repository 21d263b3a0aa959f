namespace Tamberlyn.Game;

// Each player has its own PlayerConfigData, so a boost ends with the player.

public sealed class BlockBreakPowerUp : AbstractPowerUp
{
    public override void Activate(PlayerEntity player) => player.MiningCoefficient *= ValueMultiplier;

    public override void Deactivate(PlayerEntity player) => player.MiningCoefficient /= ValueMultiplier;
}

public sealed class DamagePowerUp : AbstractPowerUp
{
    public override void Activate(PlayerEntity player) => player.DamageCoefficient *= ValueMultiplier;

    public override void Deactivate(PlayerEntity player) => player.DamageCoefficient /= ValueMultiplier;
}

public sealed class EndurancePowerUp : AbstractPowerUp
{
    public override void Activate(PlayerEntity player) => player.drowning.absoluteAirValue = (int)(player.drowning.absoluteAirValue * ValueMultiplier);

    public override void Deactivate(PlayerEntity player) => player.drowning.absoluteAirValue = (int)(player.drowning.absoluteAirValue / ValueMultiplier);
}

public sealed class ExpPowerUp : AbstractPowerUp
{
    public override void Activate(PlayerEntity player) => player.ExpCoefficient = ValueMultiplier;

    public override void Deactivate(PlayerEntity player) => player.ExpCoefficient = 1;
}

public sealed class FeatherFallPowerUp : AbstractPowerUp
{
    public override void Activate(PlayerEntity player) => (player.IsFeatherFall, player.configData.gravity) = (true, player.configData.gravity / ValueMultiplier);

    public override void Deactivate(PlayerEntity player) => (player.IsFeatherFall, player.configData.gravity) = (false, player.configData.gravity * ValueMultiplier);
}

public sealed class JumpPowerUp : AbstractPowerUp
{
    public override void Activate(PlayerEntity player) => player.configData.jumpHeight *= ValueMultiplier;

    public override void Deactivate(PlayerEntity player) => player.configData.jumpHeight /= ValueMultiplier;
}

public sealed class SpeedUpPowerUp : AbstractPowerUp
{
    public override void Activate(PlayerEntity player) => player.configData.walkSpeed *= ValueMultiplier;

    public override void Deactivate(PlayerEntity player) => player.configData.walkSpeed /= ValueMultiplier;
}

public sealed class SwimSpeedPowerUp : AbstractPowerUp
{
    public override void Activate(PlayerEntity player) => player.configData.swimSpeed *= ValueMultiplier;

    public override void Deactivate(PlayerEntity player) => player.configData.swimSpeed /= ValueMultiplier;
}

public sealed class VampirismPowerUp : AbstractPowerUp
{
    public override void Activate(PlayerEntity player) => player.VampirismCoefficient = Value;

    public override void Deactivate(PlayerEntity player) => player.VampirismCoefficient = 0;
}

public sealed class RegenPowerUp : AbstractPowerUp
{
    public override void Activate(PlayerEntity player)
    {
        player.HealPlayerLPC();
        player.stateData.thirst = player.stateData.hunger = PlayerStateData.Full;
    }

    public override void Deactivate(PlayerEntity player) { }
}

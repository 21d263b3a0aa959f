/*
 * Creates a test player, connects its controller to its data and steps it without a running game
 * loop. Go sets the inputs and then calls Step for each tick, so the caller decides how much time
 * passes.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

/// <summary>A local player that a test moves, one physics tick at a time.</summary>
sealed class Walker
{
    public Walker(Vector3 position, float yaw = 0)
    {
        Player = TestPlayer.Create();
        Player.stateData.health = 20;
        Controller = Local.controller;
        Controller.playerConfigData = Player.configData;
        Controller.playerStateData = Player.stateData;
        // The tick length has to match the 60 ticks per second that Go assumes.
        Controller.Activate(1 / 60f);
        Position = position;
        Local.ForceRotate(yaw, 0);
    }

    public PlayerEntity Player { get; }

    public LocalPlayer Local => Player.Local!;

    public PlayerControllerSAP Controller { get; }

    public PlayerStateData State => Player.stateData;

    public Vector3 Position { get => Player.Transform.Position; set => Player.Transform.Position = value; }

    /// <summary>Moves for some time. The inputs range from -1 to 1.</summary>
    public Walker Go(float ahead, float right, float seconds, float height = 0, Action? eachTick = null)
    {
        // Rounding turns 1 / 60f into exactly one tick.
        for (var tick = 0; tick < MathF.Round(seconds * 60); tick++)
        {
            Controller.Move(right, ahead);
            Controller.Swim(height);
            Controller.Fly(height);
            // A positive height also asks for a jump in every tick, so one value serves on land
            // and in water.
            if (height > 0)
                Local.Jump();
            Local.Step();
            eachTick?.Invoke();
        }
        return this;
    }
}

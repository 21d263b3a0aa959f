namespace Tamberlyn.Game.Tests;

/// <summary>The real game in survival mode, with a player who can be hurt.</summary>
public abstract class SurvivalTest : RealGameTest
{
    public const string SurvivalWorld = FlatWorld + " mode=Survival name=Survival";

    protected static PlayerStateData State => Player.stateData;

    /// <summary>Returns when fall damage has been enabled.</summary>
    protected void EnterSurvival(string options = SurvivalWorld)
    {
        EnterWorld(options);
        Drive("wait-for loaded = true\nwait 1.1");
    }

    protected static Slot CreateSlot(string name, int count = 1) => SlotProvider.Create(DriveArguments.FindItemOrBlock(name), count);

    /// <summary>Holds the forward key and returns the speed reached, in blocks per second.</summary>
    protected static float MeasureSpeed()
    {
        // After a respawn, the player stands still until the workers have generated the ground.
        RunUntil(static () => Local.controller.Enabled || Player.IsInVehicle);
        Input.FeedKey(Key.W, true);
        RunFrames(12);
        var start = Player.Transform.Position;
        RunFrames(15);
        var speed = Vector3.Distance(start, Player.Transform.Position) * 4;
        Input.FeedKey(Key.W, false);
        RunFrames(12);
        return speed;
    }
}

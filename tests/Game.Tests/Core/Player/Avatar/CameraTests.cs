/*
 * Checks where the player's cameras stand and look, by key scripts and by direct calls on the
 * local player. Four of the tests enter a world and measure Camera.Main or the local player's own
 * camera against the player. The landing test feeds HeadBob with time steps of its own and needs
 * no world.
 */
namespace Tamberlyn.Game.Tests.Core.Player.Avatar;

public class CameraTests : RealGameTest
{
    static Vector3 Pivot => Player.Transform.Position + new Vector3(0, 1.57f, 0);

    /// <summary>
    /// The chosen view outlives a world, so it is put back here; otherwise the first press of C in
    /// a later test might not lead to ThirdBack.
    /// </summary>
    public override void Dispose()
    {
        SettingsManager.CameraView = 0;
        base.Dispose();
    }

    [Fact]
    public void The_view_key_cycles_the_cameras_and_third_person_is_remembered()
    {
        EnterWorld();
        Drive("key C\nwait-for view = ThirdBack");
        Assert.Same(Local.camera3rdView, Camera.Main);
        Assert.Equal(2.045f, Vector3.Distance(Pivot, Camera.Main!.Transform.Position), 0.01f);
        Drive("key C\nwait-for view = ThirdForward");
        Assert.Equal(5.6f, Vector3.Distance(Pivot, Camera.Main!.Transform.Position), 0.01f);
        Assert.True(Vector3.Dot(Camera.Main.Transform.Forward, Player.Transform.Forward) < -0.99f);

        // The world is left in ThirdForward but entered again in ThirdBack: third person as such
        // is kept, not the side it was seen from.
        LeaveWorld();
        EnterWorld();
        Drive("expect view = ThirdBack\nkey C\nwait-for view = ThirdForward\nkey C\nwait-for view = First");
        Assert.Same(Local.camera, Camera.Main);
    }

    [Fact]
    public void The_near_plane_of_a_third_person_camera_never_leaves_a_room()
    {
        EnterWorld();
        Drive("teleport ~ ~ ~\nfill ~-2 ~ ~-3 ~1 ~3 ~2 stone\nfill ~-1 ~ ~-2 ~ ~2 ~1 air\nwait-for block ~ ~3 ~ = stone\nkey C\nwait-for view = ThirdBack");
        // Cells are centred on whole coordinates, so the bounds reach half a block past the
        // outermost air cells. The air covers x from -1 to 0, for example, which gives -1.5 to
        // 0.5.
        var (min, max) = ((Vector3)PlayerCell + new Vector3(-1.5f, -0.5f, -2.5f), (Vector3)PlayerCell + new Vector3(0.5f, 2.5f, 1.5f));
        foreach (var isFront in (bool[])[false, true])
            for (var yaw = 0; yaw < 360; yaw += 11)
                for (var pitch = -88; pitch < 90; pitch += 22)
                {
                    Local.Set3DCameraMode(isFront);
                    Local.ForceRotate(yaw, pitch);
                    RunFrames(1);
                    // The rays through the four corners of the viewport start on the near plane,
                    // so their origins show how far it reaches.
                    foreach (var corner in (Vector2[])[new(0, 0), new(0, 1), new(1, 0), new(1, 1)])
                    {
                        var point = Camera.Main!.ViewportPointToRay(corner).Origin;
                        Assert.True(point == Vector3.Clamp(point, min, max), $"At yaw {yaw}, pitch {pitch}, front {isFront} it reaches {point}");
                    }
                }
    }

    [Fact]
    public void In_third_person_a_standing_player_orbits_and_turns_when_walking()
    {
        EnterWorld();
        Drive("teleport ~ ~ ~\nkey C\nwait-for view = ThirdBack");
        Local.SetRotation(18, 0);
        RunFrames(3);
        // The turn moves the camera to 90 degrees while the body stays at 0; walking then brings
        // the body round to the camera.
        Assert.Equal(90, Camera.Main!.Transform.Euler.Y, 0.1f);
        Assert.Equal(0, Angles.Difference(0, Player.Transform.Euler.Y), 0.1f);
        Drive("key W 0.2");
        Assert.Equal(90, Player.Transform.Euler.Y, 0.1f);
        Assert.Equal(90, Camera.Main.Transform.Euler.Y, 0.1f);
    }

    [Fact]
    public void A_smooth_turn_ends_facing_its_target()
    {
        EnterWorld();
        var direction = Vector3.Normalize(new(-3, 2, -1));
        // The target lies on the ray from the camera along the direction, so facing it means that
        // Forward equals the direction. The wait is 0.1 s longer than the turn.
        Local.SmoothRotateTo(Local.camera!.Transform.Position + direction * 50, 0.5f);
        Drive("wait 0.6");
        Assert.True(Vector3.Distance(direction, Local.camera.Transform.Forward) < 0.01f);
    }

    [Theory]
    [InlineData(0.4f, 0)]
    [InlineData(1, 0.125f)]
    [InlineData(3, 0.25f)]
    public void The_landing_dip_grows_with_the_fall(float fallSeconds, float depth)
    {
        const float Step = 0.002f;
        var bob = new HeadBob();
        for (var time = 0f; time < fallSeconds; time += Step)
            bob.CalcHeadBobJumpOffset(isGrounded: false, isDescending: true, Step);
        // The 100 steps after the landing last 0.2 s. Within them the dip has to reach its full
        // depth and also return to exactly 0.
        var heights = Enumerable.Range(0, 100).Select(_ => bob.CalcHeadBobJumpOffset(isGrounded: true, isDescending: false, Step).Y).ToArray();
        Assert.Equal(-depth, heights.Min(), 0.002f);
        Assert.Equal(0, heights[^1]);
    }
}

using System.Numerics;

namespace Tamberlyn.Engine.Tests.Graphics;

public sealed class CameraTests : EngineTest
{
    readonly Camera camera;

    public CameraTests()
    {
        Screen.Resize(1600, 900);
        camera = new SceneObject("Camera").Add<Camera>();
    }

    [Fact]
    public void WorldToViewport_maps_right_up_and_forward_to_positive_axes()
    {
        camera.Transform.SetPositionAndRotation(new Vector3(10, 5, 0), Angles.FromEuler(0, 90, 0));
        // Facing +x, the right side is -z.
        var point = camera.WorldToViewport(new Vector3(20, 6, -1));
        Assert.True(point.X > 0.5f && point.Y > 0.5f);
        Assert.Equal(10, point.Z, 3);
        Assert.True(camera.WorldToViewport(new Vector3(0, 5, 0)).Z < 0);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_ray_through_a_projected_point_hits_that_point(bool isOrthographic)
    {
        camera.IsOrthographic = isOrthographic;
        camera.Transform.SetPositionAndRotation(new Vector3(3, 20, -4), Angles.FromEuler(25, 140, 0));
        var target = camera.Transform.TransformPoint(new Vector3(2, -1.5f, 12));
        var screen = camera.WorldToScreen(target);
        var ray = camera.ScreenPointToRay(new Vector2(screen.X, screen.Y));
        var nearest = ray.PointAt(Vector3.Dot(target - ray.Origin, ray.Direction));
        Assert.True(Vector3.Distance(nearest, target) < 0.01f, $"missed by {Vector3.Distance(nearest, target)}");
    }

    [Fact]
    public void Depth_runs_from_minus_one_at_the_near_plane_to_one_at_the_far_plane()
    {
        (camera.NearPlane, camera.FarPlane) = (0.5f, 200);
        Assert.Equal(-1, DepthAt(0.5f), 4);
        Assert.Equal(1, DepthAt(200), 4);

        float DepthAt(float distance)
        {
            var clip = Vector4.Transform(new Vector4(0, 0, distance, 1), camera.ViewProjection);
            return clip.Z / clip.W;
        }
    }

    [Fact]
    public void Main_is_null_unless_an_enabled_camera_is_marked_as_main()
    {
        Assert.Null(Camera.Main);
        camera.IsMain = true;
        Assert.Same(camera, Camera.Main);
        camera.Enabled = false;
        Assert.Null(Camera.Main);
    }
}

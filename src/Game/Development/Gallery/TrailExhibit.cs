/*
 * Build creates the cube with its trail and a separate object for the line, then gives the
 * component the center and the line. OnFrame computes the cube's place from the time alone, so no
 * movement state is kept between frames.
 */
namespace Tamberlyn.Game;

/// <summary>An orbiting cube with a trail, tethered to its center by a line renderer.</summary>
sealed class TrailExhibit : Component
{
    Vector3 center;
    LineRenderer tether = null!;

    public static void Build(Vector3 position)
    {
        var cube = new SceneObject("Flying cube");
        cube.Transform.LocalScale = new Vector3(0.3f);
        cube.Add<MeshFilter>().SharedMesh = PrimitiveMeshes.Cube;
        cube.Add<MeshRenderer>().SharedMaterial = new Material(Shader.Find("Entity")) { MainTexture = Texture2D.Find("Textures/Blocks/blockDiamond") };
        var trail = cube.Add<TrailRenderer>();
        trail.LifetimeSeconds = 0.8f;
        trail.Width = new((0, 0.25f), (1, 0));
        trail.StartColor = new(0.4f, 0.9f, 1, 0.8f);
        trail.EndColor = new(0.2f, 0.3f, 1, 0);
        var exhibit = cube.Add<TrailExhibit>();
        exhibit.center = position;
        exhibit.tether = new SceneObject("Tie").Add<LineRenderer>();
        exhibit.tether.Width = 0.03f;
    }

    protected override void OnFrame()
    {
        var (sin, cos) = MathF.SinCos(Time.Now * 3);
        // The cube circles at a radius of 1.2 and bobs by 0.36. Bobbing and circling have
        // different speeds, so successive rounds differ.
        Transform.SetPositionAndRotation(center + new Vector3(cos, 0.3f * MathF.Sin(Time.Now * 5), sin) * 1.2f, Angles.FromEuler(Time.Now * 90, Time.Now * 60, 0));
        // Set after the move, so the line ends at the cube's position in this frame.
        tether.SetPoints([center - Vector3.UnitY * 2, center, Transform.Position]);
    }
}

namespace Tamberlyn.Game;

/// <summary>An orbiting cube with a trail, tethered to its center by a line renderer.</summary>
sealed class TrailExhibit : Component
{
    Vector3 middle;
    LineRenderer tie = null!;

    public static void Build(Vector3 place)
    {
        var cube = new SceneObject("Flying cube");
        cube.Transform.LocalScale = new Vector3(0.3f);
        cube.Add<MeshFilter>().SharedMesh = MeshShapes.Cube;
        cube.Add<MeshRenderer>().SharedMaterial = new Material(Shader.Find("Entity")) { MainTexture = Texture2D.Find("Textures/Blocks/blockDiamond") };
        var trail = cube.Add<TrailRenderer>();
        trail.Lifetime = 0.8f;
        trail.Width = new((0, 0.25f), (1, 0));
        trail.StartColor = new(0.4f, 0.9f, 1, 0.8f);
        trail.EndColor = new(0.2f, 0.3f, 1, 0);
        var exhibit = cube.Add<TrailExhibit>();
        exhibit.middle = place;
        exhibit.tie = new SceneObject("Tie").Add<LineRenderer>();
        exhibit.tie.Width = 0.03f;
    }

    protected override void OnFrame()
    {
        var (sin, cos) = MathF.SinCos(Time.Now * 3);
        Transform.Place(middle + new Vector3(cos, 0.3f * MathF.Sin(Time.Now * 5), sin) * 1.2f, Angles.FromEuler(Time.Now * 90, Time.Now * 60, 0));
        tie.SetPoints([middle - Vector3.UnitY * 2, middle, Transform.Position]);
    }
}

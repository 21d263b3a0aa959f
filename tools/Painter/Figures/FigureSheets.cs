/*
 * Draws figures to image sheets for checking by eye. Write builds the wanted figures once, draws
 * them from all views and then draws a strip of frames for each clip. Both paths turn the current
 * bone poses into plain faces with GetPosedFaces and hand them to a ModelView together with the
 * texture. The bones are shared state: sampling a clip changes them, so the views at rest must be
 * drawn before the clips.
 */
using System.Numerics;
using Tamberlyn.Engine;
using Tamberlyn.Tools.Imaging;

namespace Tamberlyn.Painter;

/// <summary>Contact sheets of figures: each from six sides, and each of its clips as a strip. They show the mesh and poses that the game uses.</summary>
static class FigureSheets
{
    const int ViewSize = 250, FrameSize = 190, FramesPerClip = 8;

    /// <summary>
    /// The name becomes the caption, after the figure's name.
    /// </summary>
    static readonly (string Name, float Yaw, float Pitch)[] views =
        [("front", 0, 5), ("front right", -40, 20), ("right", -90, 5), ("back left", 140, 20), ("above", 60, 65), ("below", 50, -30)];

    /// <summary>One view of every figure.</summary>
    public static void WriteOverview(string folder) =>
        WriteSheet(folder, "Overview", FigureTextures.Models.Select(model => DrawView(model.Build(), (model.Name, -48, 14))));

    /// <summary>The clips of an animation file are drawn once, on the first figure that uses it.</summary>
    public static void Write(string folder, Func<string, bool> isWanted)
    {
        // The array keeps the query from building the figures anew for each of the two uses below.
        var figures = FigureTextures.Models.Where(model => isWanted(model.Name)).Select(model => model.Build()).ToArray();
        WriteSheet(folder, "Figures", figures.SelectMany(DrawViews));
        // Figures without animations share the key null, so they count as one and yield a sheet
        // without images.
        foreach (var figure in figures.DistinctBy(figure => figure.Model.Animations))
            WriteSheet(folder, $"Clips-{figure.Model.Name}-", (figure.Model.Animations?.Clips ?? []).Select(clip => ($"{clip.Name}, {clip.Length} s", DrawStrip(figure, clip))));
    }

    static void WriteSheet(string folder, string name, IEnumerable<(string Name, Bitmap Bitmap)> images) =>
        ContactSheet.Write(folder, name, images.Select(entry => (entry.Name, PngFile.ToBitmap(entry.Bitmap))), 1);

    static IEnumerable<(string, Bitmap)> DrawViews(Figure figure) => views.Select(view => DrawView(figure, view with { Name = $"{figure.Model.Name}, {view.Name}" }));

    static (string, Bitmap) DrawView(Figure figure, (string Name, float Yaw, float Pitch) view)
    {
        var texture = GetTexture(figure);
        return (view.Name, new ModelView(ViewSize, view.Yaw, view.Pitch).Draw(GetPosedFaces(figure), _ => texture));
    }

    /// <summary>All frames share one camera, and stand on a floor that shows sinking or floating feet.</summary>
    static Bitmap DrawStrip(Figure figure, AnimationClip clip)
    {
        var texture = GetTexture(figure);
        var floorTexture = new Bitmap(1, 1).Fill(Rgba.Hex("#5a6c7e"));
        var floor = CreateFloor(figure.Model.Mesh.Bounds);
        // All poses are collected before any is drawn, because every frame's view is given the
        // faces of all of them.
        var poses = new List<ModelFace[]>();
        for (var i = 0; i < FramesPerClip; i++)
        {
            // A looping clip ends where it starts, so its end is left out: a clip of 2 s is
            // sampled from 0 to 1.75 s. Other clips are divided by 7 to show their last moment
            // too.
            clip.Sample(figure, clip.Length * i / (clip.IsLooping ? FramesPerClip : FramesPerClip - 1));
            // The faces hold vertices already moved by the bones, so the next sample does not
            // change them.
            poses.Add([.. GetPosedFaces(figure), floor]);
        }
        // Only drawing runs in parallel; sampling above changes the one figure and must stay
        // sequential. AsOrdered keeps the frames in the order of time.
        var frames = poses.AsParallel().AsOrdered()
            .Select(faces => new ModelView(FrameSize, -65, 12).Draw(faces, name => name == floor.TextureName ? floorTexture : texture, poses.SelectMany(pose => pose))).ToArray();
        // Joins the frames side by side: x = 400 is column 20 of frame 2.
        return Bitmap.From((x, y) => frames[x / FrameSize][x % FrameSize, y], FrameSize * FramesPerClip, FrameSize);
    }

    static ModelFace CreateFloor(Bounds bounds)
    {
        // The larger extent serves both directions, which makes the floor a square.
        var radius = Math.Max(bounds.Extents.X, bounds.Extents.Z);
        ModelVertex Corner(int x, int z) => new(new Vector3(x * radius, 0, bounds.Center.Z + z * radius), default);
        // DrawStrip recognises the floor by this texture name.
        return new ModelFace("floor", Vector3.UnitY, Corner(-1, -1), Corner(-1, 1), Corner(1, 1), Corner(1, -1));
    }

    /// <summary>Does on the CPU what the vertex shader does.</summary>
    public static ModelFace[] GetPosedFaces(Figure figure)
    {
        var mesh = figure.Model.Mesh;
        // The third texture coordinate carries the index of the vertex's bone.
        Transform BoneOf(int vertex) => figure.Bones[(int)mesh.Uvs[vertex].Z];
        ModelVertex Vertex(int i) => new(BoneOf(i).TransformPoint(mesh.Vertices[i]), new Vector2(mesh.Uvs[i].X, mesh.Uvs[i].Y));
        // Every four vertices in a row form a quad, and the first one's normal and bone give the
        // direction of the whole face.
        return [.. Enumerable.Range(0, mesh.VertexCount / 4).Select(quad => quad * 4).Select(i =>
            new ModelFace(figure.Model.TexturePath, BoneOf(i).TransformDirection(mesh.Normals[i]), Vertex(i), Vertex(i + 1), Vertex(i + 2), Vertex(i + 3)))];
    }

    public static Bitmap GetTexture(Figure figure)
    {
        var texture = Texture2D.Find(figure.Model.TexturePath);
        // Rows are flipped: y = 0 reads the texture's last row. "is var" always matches and merely
        // names the pixel.
        return Bitmap.From((x, y) => texture[x, texture.Height - 1 - y] is var pixel ? new Rgba(pixel.R, pixel.G, pixel.B, pixel.A) : default, texture.Width, texture.Height);
    }
}

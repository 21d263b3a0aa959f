/*
 * Tests the tools that serve development: frame timing, the debug interface, a pathfinder bench,
 * mesh and face builders, gizmo colors and a view of the connection. The tests don't build on each
 * other. Several put a component on a new scene object, assign by hand the fields that it needs,
 * run frames so that it can act, and then read its fields or its mesh.
 */
namespace Tamberlyn.Game.Tests.Development;

public class DevelopmentTests : GameTest
{
    [Fact]
    public void Frame_times_add_up_and_old_ones_are_discarded()
    {
        var data = new DiagnosticData(3) { tick = 1 };
        // Both passes happen in tick 1, so their times are added up in one entry: two sleeps of 5
        // ms make at least 10 ms.
        for (var i = 0; i < 2; i++)
        {
            data.Begin();
            Thread.Sleep(5);
            data.End();
        }
        Assert.Equal(1, data.Index);
        var first = data.GetMaxMS();
        Assert.InRange(first, 10, 9999);
        // The average is taken over 100 ticks, of which only one has a time so far, so it is a
        // hundredth of the maximum.
        Assert.Equal(data.GetMaxMS() / 100, data.GetAverageMS(), 0.001f);
        // The loop counts with the tick of the data itself. Its 100 ticks, 2 to 101, are just
        // enough to push out tick 1 with its long time.
        for (data.tick = 2; data.tick <= 101; data.tick++)
        {
            data.Begin();
            data.End();
        }
        // Not a limit, because the system may interrupt the test in any of these frames.
        Assert.NotEqual(first, data.GetMaxMS());
    }

    [Fact]
    public void Developer_tools_are_inactive_in_a_release()
    {
        var tools = new SceneObject("tools").Add<DebugInterface>();
        // No frame has run, so the component must have switched off its own object while it was
        // being added.
        Assert.False(tools.SceneObject.ActiveSelf);
    }

    sealed class Body : IPathFindable
    {
        public Vector3 Size => new(0.4f, 0.9f, 0.4f);
        public bool IsStablePosition(Vector3Int pos) => true;
        public bool IsDangerBlock(Vector3Int pos) => false;
    }

    /// <summary>
    /// Doesn't search. It answers at once with the points it was given, so the test sees which
    /// cells the component asked for and how it stores the answer.
    /// </summary>
    sealed class Finder : IPathfinder
    {
        public Task<Vector3Int> FindFarestStraightAheadPoint(Vector3Int startPoint, Vector3Int endPoint, IPathFindable moveable) => Task.FromResult(endPoint);
        public Task<Vector3Int[]> FindPathToPoint(Vector3Int startPoint, Vector3Int targetPoint, IPathFindable moveable) =>
            Task.FromResult<Vector3Int[]>([startPoint, targetPoint]);
    }

    [Fact]
    public void The_pathfinder_test_component_shows_the_found_path()
    {
        var bench = new SceneObject().Add<DummyPathfinder>();
        var target = new SceneObject("target");
        // The fraction shows the conversion to cells: 5.5 must become 5, not 6. The bench itself
        // stays at the origin, where the path begins.
        target.Transform.Position = new Vector3(5.5f, 0, 3);
        (bench.moveable, bench.pathfinder, bench.targetPositionSideway, bench.targetPositionStraightAhead) = (new Body(), new Finder(), target, target);
        RunFrames(5);
        Assert.Equal([new Vector3Int(0, 0, 0), new Vector3Int(5, 0, 3)], bench.waypoints);
        Assert.Equal(new Vector3Int(5, 0, 3), bench.endPoint);
    }

    /// <summary>
    /// A direction of zero falls back to +Z. The other rows have lengths 2 and 3, so the normal
    /// must be scaled to length 1.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0, 0, 1)]
    [InlineData(0, 2, 0, 0, 1, 0)]
    [InlineData(-3, 0, 0, -1, 0, 0)]
    public void A_drawn_face_has_the_normal_of_its_direction(float x, float y, float z, float normalX, float normalY, float normalZ)
    {
        var filter = MeshFilterUtils.CreateObject(new Material(Shader.Find("Entity")));
        var (position, normal) = (new Vector3(5, 6, 7), new Vector3(normalX, normalY, normalZ));
        FaceDrawer.Draw(filter, 0.5f, position, new Vector3(x, y, z), [Color.Red, Color.Red, Color.Red, Color.Red]);
        Assert.All(filter.Mesh.Normals.ToArray(), one => Assert.True(Vector3.Distance(normal, one) < 0.001f));
        // The distance from the plane through the position is 0 for each corner, so the face is
        // centered on that plane and not moved along its normal.
        Assert.All(filter.Mesh.Vertices.ToArray(), one => Assert.Equal(0, Vector3.Dot(one - position, normal), 0.001f));
    }

    [Fact]
    public void Meshes_can_be_combined_and_edited_by_vertex()
    {
        var one = (FaceConstants.OneTriangle, new List<int> { 0, 1, 2 });
        var (vertices, triangles) = MeshUtils.Combine(one, one);
        Assert.Equal(6, vertices.Count);
        // The indices of the second mesh are raised by the 3 vertices of the first. Without that,
        // both triangles would use the same corners.
        Assert.Equal([0, 1, 2, 3, 4, 5], triangles);
        var full = new SceneObject().Add<TestMeshBuilder>().DrawMesh().Mesh;
        Assert.Equal((3 * 4096, new Vector3(15.5f, 15.5f, 15.5f)), (full.VertexCount, full.Bounds.Max));

        var custom = new SceneObject().Add<CustomMesh>();
        custom._meshFilter = custom.SceneObject.Add<MeshFilter>();
        // The vertex objects must exist before one of them can be moved below, and the mesh takes
        // over the new position only when a frame runs.
        custom.CreateChunk_TopDownBack();
        custom.ChunkNormalsXZ();
        custom._vertexGOs[215].Transform.LocalPosition = new Vector3(9, 9, 9);
        RunFrames();
        var mesh = custom._meshFilter.SharedMesh!;
        // The numbers fit a grid of 6 * 6 * 6 = 216 points with one triangle for each of its 5 * 5
        // * 5 cells, 125 * 3 = 375 indices. Index 36 is then the first point of the second layer,
        // and 215 the last point of all.
        Assert.Equal((216, 375), (mesh.VertexCount, mesh.GetIndices().Length));
        Assert.Equal([0, 36, 37], mesh.GetIndices()[..3].ToArray());
        Assert.Equal(new Vector3(9, 9, 9), mesh.Vertices[215]);
    }

    [Fact]
    public void Gizmo_colors_stay_visible_and_are_restored()
    {
        LogGuard.Expect("on purpose");
        var seen = new List<float>();
        foreach (var alpha in (float[])[0.1f, 0.5f])
            GizmoUtils.WithColor(Color.Red with { A = alpha }, () => seen.Add(GizmoUtils.Color.A));
        // An alpha of 0.1 is raised to the minimum of 0.2, while 0.5 passes unchanged.
        Assert.Equal([0.2f, 0.5f], seen);
        Assert.Throws<InvalidOperationException>(static () => GizmoUtils.WithColor(Color.Red, static () => throw new InvalidOperationException("on purpose")));
        // The action threw while the color was red, so the color must be restored on the way out
        // of an exception too.
        Assert.Equal(Color.White, GizmoUtils.Color);
    }

    [Fact]
    public void The_connection_status_follows_the_connection_steps()
    {
        var view = new SceneObject().Add<NetworkScene>();
        var canvas = Ui.Canvas("Canvas").Transform;
        (view.statusText, view.roomText) = (Ui.Label(canvas, ""), Ui.Label(canvas, ""));
        (view.roomListTransform, view.nickName, view.autoConnect) = (new SceneObject().Transform, "Tam", true);
        RunFrames();
        Assert.Equal("Current Status: Connect...", view.statusText.Value);
        // A room already in the list, so that the count of 0 at the end proves that connecting
        // clears it.
        _ = new SceneObject("room", view.roomListTransform);
        // Called directly in place of the network. It also has to pass the nickname of the view on
        // to the session.
        view.OnConnectedToMaster();
        RunFrames();
        Assert.Equal(("Current Status: Join Lobby...", "Tam", 0), (view.statusText.Value, SessionManager.Nickname, view.roomListTransform.Children.Count));
    }
}

/*
 * Checks figures from their text description to the draws they cause: inheritance and mirroring of
 * bones, texture packing, bounds, clips, draw collection and culling. Tests either read a short
 * model text, often on top of the inherited quadruped plan, or load the cow from the content and
 * build it. Vertices are stored relative to their bones, so shape tests first pose the figure and
 * then transform the vertices to world space. Drawing tests collect the draws of a camera into a
 * queue and inspect that queue, without looking at a rendered image.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Animation;

public sealed class FigureTests : EngineTest
{
    const string Plan = "inherits: Models/Figures/Plans/quadruped\nabstract: true\n";

    static DataNode Parse(string text) => DataNode.Parse(new StringReader(text), "test.yaml");

    static FigureModel ReadModel(string text) => FigureModel.Read(Parse(text));

    static Figure BuildCow() => Engine.Assets.Load<FigureModel>("Models/Figures/Creatures/cow")!.Build();

    /// <summary>
    /// The third texture coordinate of a vertex holds the index of its bone. The vertex is
    /// transformed by that bone alone, so the result reflects the pose at the time of the call.
    /// </summary>
    static Vector3[] GetWorldVertices(Figure figure)
    {
        var mesh = figure.Model.Mesh;
        return [.. Enumerable.Range(0, mesh.VertexCount).Select(i => figure.Bones[(int)mesh.Uvs[i].Z].TransformPoint(mesh.Vertices[i]))];
    }

    /// <summary>
    /// Pass a queue to reuse it: collecting starts it afresh rather than adding to the earlier
    /// draws.
    /// </summary>
    static DrawQueue CollectDraws(Camera camera, DrawQueue? queue = null)
    {
        Renderer.CollectDraws(camera, queue ??= new DrawQueue());
        return queue;
    }

    /// <summary>
    /// Head is listed before its new parent Neck, so the order in the text does not matter.
    /// Removing RightBackLeg also removes its mirrored counterpart, which is why no name with
    /// "Back" may be left.
    /// </summary>
    [Fact]
    public void A_model_overrides_adds_and_removes_inherited_bones()
    {
        var model = ReadModel(Plan + """
            bones:
              Body: {boxes: {body: {to: [9, 8, 20]}}}
              Head: {parent: Neck}
              Neck: {parent: Body}
              RightBackLeg: ~
            """);
        var head = model.Bones.Single(bone => bone.Name == "Head");
        // The position was not overridden, so it keeps the inherited numbers, now relative to
        // Neck. Model units are 1/32 of a world unit.
        Assert.Equal(("Neck", new Vector3(0, 1, 12) / 32), (model.Bones[head.Parent].Name, head.Position));
        var body = model.Boxes.Single(box => box.Name == "body");
        // The text gives just 'to'; 'from' comes from the plan, so boxes are merged value by
        // value.
        Assert.Equal((new Vector3(-9, -8, -13), new Vector3(9, 8, 20)), (body.From, body.To));
        Assert.DoesNotContain(model.Bones, bone => bone.Name.Contains("Back"));
        Assert.Empty(model.FindErrors());
    }

    /// <summary>
    /// The odd angles and offsets make an error in any axis visible. RightHand has no mirror
    /// setting of its own but gets a left twin because its parent is mirrored.
    /// </summary>
    [Fact]
    public void Mirrored_bones_boxes_and_tracks_are_symmetric_and_face_outwards()
    {
        var figure = ReadModel("""
            abstract: true
            bones:
              Root: {boxes: {horn: {from: [1, 0, 0], to: [3, 5, 1], rotation: [10, 20, 30], mirror: true}}}
              RightArm: {parent: Root, position: [5, 1, 2], rotation: [20, 30, 40], mirror: true}
              RightHand: {parent: RightArm, position: [3, 0, 0], boxes: {hand: {from: [0, 0, 0], to: [4, 2, 1]}}}
            """).Build();
        // Poses the figure before its vertices are read, so the mirrored track is covered along
        // with the mirrored bones and boxes.
        AnimatorController.Read(Parse("clips: {a: {length: 1, bones: {RightHand: {rotation: {0: [5, 15, 25]}, position: {0: [1, 2, 3]}}, LeftHand: {mirror: RightHand}}}}"))
            .Clips.Single().Sample(figure, 0);
        var (mesh, vertices) = (figure.Model.Mesh, GetWorldVertices(figure));
        // Two horns and two hands make 4 boxes, each with 6 sides of 4 vertices.
        Assert.Equal(4 * 24, vertices.Length);
        // For each vertex there must be one at the opposite X with the same horizontal texture
        // coordinate, so both sides show the same part of the texture.
        for (var i = 0; i < vertices.Length; i++)
            Assert.Contains(vertices.Index(), other => Vector3.Distance(other.Item, vertices[i] with { X = -vertices[i].X }) < 1e-5f && mesh.Uvs[other.Index].X == mesh.Uvs[i].X);
        // Mirroring reverses the winding of a side. The normal computed from the first three
        // vertices of each side must still point the same way as the stored one.
        for (var i = 0; i < vertices.Length; i += 4)
            Assert.True(Vector3.Dot(Vector3.Cross(mesh.Vertices[i + 1] - mesh.Vertices[i], mesh.Vertices[i + 2] - mesh.Vertices[i]), mesh.Normals[i]) > 0);
    }

    [Fact]
    public void Tracks_apply_on_top_of_the_rest_pose()
    {
        var figure = ReadModel("{abstract: true, motionScale: 2, bones: {Root: {position: [32, 0, 0], rotation: [0, 30, 0], scale: 2}}}").Build();
        var clip = AnimatorController.Read(Parse("""
            clips: {a: {loop: true, length: 4, bones: {Root: {
              rotation: {0: [0, 0, 0], 4: [0, 80, 0]}, position: {0: [0, 16, 0]}, scale: {0: [1, 3, 1]}, phase: 0.5, interpolation: linear}}}}
            """)).Clips.Single();
        // The frame run below adds 1/60 second of a 4 second clip, which is 1/240 of its length,
        // so the pose is sampled at exactly 0.75.
        figure.SceneObject.Add<Animator>().Play(clip, normalizedTime: 0.75f - 1 / 240f);
        RunFrames();
        // The phase of 0.5 moves 0.75 to 0.25 after wrapping, and a quarter of 80 is 20, added to
        // the 30 of the rest pose.
        Assert.Equal(30 + 20, figure.Bones[0].LocalEuler.Y, 0.01f);
        // The track position 16 / 32 is doubled by motionScale to 1 and added to the rest
        // position; the track scale is multiplied by the rest scale of 2.
        Assert.Equal((new Vector3(1, 1, 0), new Vector3(2, 6, 2)), (figure.Bones[0].LocalPosition, figure.Bones[0].LocalScale));
    }

    [Fact]
    public void Packed_boxes_stay_inside_the_texture_and_do_not_overlap()
    {
        var model = BuildCow().Model;
        HashSet<(int, int)> used = [];
        // Boxes with an Original are left out, since mirrored copies use the same texture area on
        // purpose.
        foreach (var (left, top, width, height) in model.Boxes.Where(box => box.Original is null).SelectMany(box => Enum.GetValues<BoxSide>().Select(box.GetTextureRect)))
            for (var i = 0; i < width * height; i++)
                Assert.True(left + width <= model.TextureSize.X && top + height <= model.TextureSize.Y && used.Add((left + i % width, top + i / width)));
    }

    [Fact]
    public void The_bounds_of_every_figure_contain_it_throughout_all_its_clips()
    {
        // Moving and scaling the figure shows whether the bounds follow its transform as well as
        // its pose.
        foreach (var figure in FigureCheck.ModelPaths.Select(path => Engine.Assets.Load<FigureModel>(path)!.Build()))
        {
            (figure.Transform.Position, figure.Transform.LocalScale) = (new Vector3(50, 0, 0), new Vector3(3));
            foreach (var clip in figure.Model.Animations?.Clips ?? [])
                for (var step = 0; step <= 8; step++)
                {
                    clip.Sample(figure, clip.Length * step / 8);
                    Assert.True(GetWorldVertices(figure).All(figure.Renderer.Bounds.Contains), $"{figure.Model.Name}, {clip.Name}");
                }
        }
    }

    [Fact]
    public void A_figure_is_one_draw_per_material_and_its_renderers_share_the_bone_matrices()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        var (plain, dressed) = (BuildCow(), BuildCow());
        (plain.Transform.Position, dressed.Transform.Position) = (new Vector3(0, 0, 5), new Vector3(0, 0, 9));
        var coat = dressed.AddRenderer("Coat", null);
        // Two materials on one renderer cause two draws, so the dressed figure has three and the
        // plain one has one.
        coat.SharedMaterials = [coat.SharedMaterial, new Material(Shader.Find("Outline"))];
        // Collects twice into one queue; the counts below hold only if the second pass replaces
        // the first.
        var queue = CollectDraws(camera, CollectDraws(camera));
        // A bone matrix takes three rows, and W of the third is the Z translation. That tells
        // which figure a draw belongs to: the one at 5 comes before the one at 9.
        Assert.Equal([5, 9, 9, 9], queue.Order.ToArray().Select(i => queue.BoneRows[queue[i].FirstBone * 3 + 2].W));
        // The number of rows depends on two figures, not on four draws, so the renderers of a
        // figure use the same rows.
        Assert.Equal(2 * plain.Bones.Count * 3, queue.BoneRows.Length);
    }

    /// <summary>
    /// Layers are painted in the order they were added, with transparent pixels showing what lies
    /// below. The tint of a material is painted in as well, so white hair tinted green gives a
    /// green pixel.
    /// </summary>
    [Fact]
    public void The_layers_of_a_figure_are_painted_into_one_texture_until_they_differ_in_more_than_that()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        var cow = BuildCow();
        cow.Transform.Position = new Vector3(0, 0, 5);
        var skin = AddLayer("Skin", [Color.Red, Color.Red, Color.Red, default]);
        var hair = AddLayer("Hair", [default, Color.White, default, default]);
        cow.Renderer.Enabled = false;
        hair.Material!.Color = Color.Green;
        Assert.Equal([Color.Red, Color.Green, Color.Red, default], GetOnlyTexture());
        skin.Material!.SetFloat("_Light", 0.5f);
        hair.Enabled = false;
        Assert.Equal([Color.Red, Color.Red, Color.Red, default], GetOnlyTexture());
        // The merged draw must carry over other material values, not just the texture.
        Assert.Equal(0.5f, CollectDraws(camera)[0].Material.GetFloat("_Light"));
        hair.Enabled = true;
        // A different shader can't be expressed by painting into one texture, so the layers are
        // drawn separately again.
        hair.Material.Shader = Shader.Find("EntityGlass");
        Assert.Equal(2, CollectDraws(camera).Count);

        Drawable AddLayer(string name, Pixel[] pixels)
        {
            var texture = new Texture2D(2, 2);
            texture.SetPixels(pixels);
            return cow.AddRenderer(name, texture);
        }

        // An empty result stands for any number of draws other than one, which makes the
        // comparison with the expected pixels fail.
        Color[] GetOnlyTexture() => CollectDraws(camera) is { Count: 1 } queue ? [.. ((Texture2D)queue[0].Material.MainTexture!).Pixels.ToArray().Select(static pixel => (Color)pixel)] : [];
    }

    [Theory]
    [InlineData(AnimatorCullingMode.AlwaysAnimate, true, true)]
    [InlineData(AnimatorCullingMode.CullPose, false, true)]
    [InlineData(AnimatorCullingMode.CullCompletely, false, false)]
    public void An_unseen_figure_stops_as_its_culling_mode_says_and_resumes_when_seen(AnimatorCullingMode mode, bool bonesMove, bool timeAdvances)
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        var cow = BuildCow();
        cow.Animator!.CullingMode = mode;
        cow.Animator.SetBool("IsWalk", true);
        cow.Animator.SetFloat("Speed", 1.8f);
        // Behind the camera, which sits at the origin and looks along positive Z.
        cow.Transform.Position = new Vector3(0, 0, -10);
        RunFrames(20);
        Assert.Equal((bonesMove, timeAdvances), DrawAndAdvance());
        cow.Transform.Position = new Vector3(0, 0, 10);
        Assert.Equal((true, true), DrawAndAdvance());

        (bool, bool) DrawAndAdvance()
        {
            var leg = cow.FindBone("LeftFrontLeg")!;
            var (rotation, time) = (leg.LocalRotation, cow.Animator.GetState().NormalizedTime);
            // Collecting must come before the frame: it is what lets the animator know whether the
            // figure is in view.
            CollectDraws(camera);
            RunFrames();
            return (leg.LocalRotation != rotation, cow.Animator.GetState().NormalizedTime != time);
        }
    }

    /// <summary>
    /// Unlike a looping state that was played directly, Attack is not cut short when the rules
    /// change their choice to Pastime; it runs to its end first. IsDying interrupts it within a
    /// single frame.
    /// </summary>
    [Fact]
    public void An_attack_survives_the_end_of_walking_but_not_death()
    {
        var animator = BuildCow().Animator!;
        animator.SetBool("IsWalk", true);
        animator.SetFloat("Speed", 1.8f);
        RunFrames();
        animator.Play("Attack");
        animator.SetBool("IsWalk", false);
        animator.SetInt("IdleNum", 1);
        RunFrames(10);
        Assert.Equal("Attack", animator.GetState().Name);
        RunFrames(60);
        Assert.Equal("Pastime", animator.GetState().Name);
        animator.Play("Attack");
        animator.SetBool("IsDying", true);
        RunFrames();
        Assert.Equal("Death", animator.GetState().Name);
    }

    [Fact]
    public void A_clip_played_before_the_first_frame_runs_to_its_end_and_then_the_rules_resume()
    {
        var animator = BuildCow().Animator!;
        animator.Play(Engine.Assets.Load<AnimationClip>("Animations/person/hello")!);
        // After one second the clip is still running, and after two it has ended, so its length
        // lies between the two.
        RunFrames(60);
        Assert.Equal("hello", animator.GetState().Name);
        RunFrames(60);
        Assert.Equal("Idle", animator.GetState().Name);
    }

    [Theory]
    [InlineData("bones: {Head: {turn: [0, 0, 0]}}", "test.yaml:3: unknown key 'turn'")]
    [InlineData("bones: {Haed: {position: [0, 0, 0]}}", "test.yaml:3: 'Haed' needs a parent")]
    [InlineData("bones: {Tial: ~}", "test.yaml:3: there is no inherited 'Tial'")]
    [InlineData("bones: {Body: {parent: Head}}", "test.yaml:3: the parent 'Head' is not a bone connected")]
    [InlineData("bones: {Tail: {mirror: true}}", "test.yaml:3: 'Tail' is mirrored")]
    [InlineData("bones: {LeftEar: {parent: Head}}", "test.yaml:3: the bone 'LeftEar' is both")]
    [InlineData("bones: {Body: {boxes: {body: {to: [1.5, 1, 1]}}}}", "test.yaml:3: 'to' minus 'from'")]
    [InlineData("texture: Textures/Figures/nothing", "test.yaml:3: there is no texture")]
    [InlineData("texture: Textures/Blocks/dirt", "is 32 x 32, but the boxes need")]
    [InlineData("animations: Animations/person", "emotes.yaml:7: the clip 'disco' animates 'Hips', which is not a bone")]
    public void Model_errors_name_the_file_and_line(string text, string message)
    {
        // Some errors are thrown while reading and others are returned by FindErrors; throwing the
        // first returned one lets a single assertion handle both. If there is none, First throws
        // another exception type and the test fails. The explicit void settles which overload is
        // meant, as a lambda that just throws fits several delegate types.
        var error = Assert.Throws<DataException>(void () => throw ReadModel(Plan + text).FindErrors().First());
        Assert.Contains(message, error.Message);
    }
}

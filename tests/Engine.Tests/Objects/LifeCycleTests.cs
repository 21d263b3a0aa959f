/*
 * Checks the order and timing of component callbacks through creation, activation, frames, scene
 * loads and destruction. Recorder components append their callbacks to the static calls list, and
 * tests compare that list after direct calls or after RunFrames. Callbacks of objects made
 * directly run at once, while those made in a template or scene builder wait until the builder has
 * returned. Destroy lets the object live through the coming frame, whereas DestroyNow acts
 * immediately.
 */
namespace Tamberlyn.Engine.Tests.Objects;

public class LifeCycleTests : EngineTest
{
    static readonly List<string> calls = [];

    /// <summary>
    /// The list is static so that recorders can reach it, and it outlives the test instance. It
    /// therefore has to be emptied before each test.
    /// </summary>
    public LifeCycleTests() => calls.Clear();

    sealed class Recorder : Component
    {
        /// <summary>
        /// Set after Add returns, so the create and enable entries of a directly made recorder lack
        /// it. Inside a builder it is in place before they run.
        /// </summary>
        public string Label = "";
        protected override void OnCreate() => calls.Add($"{Label}create");
        protected override void OnEnable() => calls.Add($"{Label}enable");
        protected override void OnStart() => calls.Add($"{Label}start");
        protected override void OnFrame() => calls.Add($"{Label}frame");
        protected override void OnDisable() => calls.Add($"{Label}disable");
        protected override void OnDestroy() => calls.Add($"{Label}destroy");
    }

    [Fact]
    public void OnCreate_runs_inside_Add_and_OnStart_before_the_first_frame()
    {
        var recorder = new SceneObject().Add<Recorder>();
        Assert.Equal(["create", "enable"], calls);
        RunFrames();
        Assert.Equal(["create", "enable", "start", "frame"], calls);
        EngineObject.Destroy(recorder.SceneObject);
        Assert.True(recorder.Exists());
        RunFrames();
        // The second "frame" comes from the frame after Destroy, at whose end the object goes.
        Assert.Equal(["create", "enable", "start", "frame", "frame", "disable", "destroy"], calls);
        Assert.False(recorder.Exists());
        Assert.Throws<DestroyedObjectException>(() => recorder.SceneObject);
    }

    [Fact]
    public void SetActive_runs_the_callbacks_of_all_descendants_at_once()
    {
        var parent = new SceneObject("parent");
        new SceneObject("child", parent.Transform).Add<Recorder>();
        parent.SetActive(false);
        parent.SetActive(true);
        // No frame has run, so the callbacks happened inside SetActive. "create" isn't repeated on
        // reactivation.
        Assert.Equal(["create", "enable", "disable", "enable"], calls);
    }

    [Fact]
    public void OnCreate_of_an_inactive_object_runs_on_its_first_activation()
    {
        var hidden = new SceneObject();
        hidden.SetActive(false);
        hidden.Add<Recorder>();
        Assert.Empty(calls);
        Assert.NotNull(SceneObject.FindFirst<Recorder>(includeInactive: true));
        hidden.SetActive(true);
        Assert.Equal(["create", "enable"], calls);
    }

    [Fact]
    public void A_template_is_complete_before_its_creation_callbacks_run()
    {
        var template = new Template("Thing", () =>
        {
            var thing = new SceneObject();
            thing.Add<Recorder>().Label = "a ";
            new SceneObject("part", thing.Transform).Add<Recorder>().Label = "b ";
            return thing;
        });
        var made = template.Instantiate(new(1, 2, 3), Angles.FromEuler(0, 90, 0));
        // The parts are all created before the first is enabled, parent before child, so OnEnable
        // may rely on the other parts having been created.
        Assert.Equal(["a create", "b create", "a enable", "b enable"], calls);
        Assert.Equal(new(1, 2, 3), made.Transform.Position);
        Assert.Equal("Thing", made.Name);
    }

    sealed class SelfDisabling : Component
    {
        public int Frames;
        /// <summary>
        /// Disabling happens while Add is still running, before the component could have received a
        /// frame.
        /// </summary>
        protected override void OnCreate() => Enabled = false;
        protected override void OnFrame() => Frames++;
    }

    [Fact]
    public void A_component_that_disables_itself_on_creation_gets_no_frames_until_enabled()
    {
        var component = new SceneObject().Add<SelfDisabling>();
        RunFrames(2);
        Assert.Equal(0, component.Frames);
        component.Enabled = true;
        RunFrames(2);
        Assert.Equal(2, component.Frames);
    }

    sealed class Faulty : Component
    {
        protected override void OnFrame() => throw new InvalidOperationException("on purpose");
    }

    [Fact]
    public void One_faulty_component_does_not_stop_the_others()
    {
        LogGuard.Expect("on purpose");
        new SceneObject().Add<Faulty>();
        new SceneObject().Add<Recorder>();
        RunFrames();
        Assert.Contains("frame", calls);
    }

    [Fact]
    public void Destroying_an_object_does_not_skip_the_frame_callback_of_the_next()
    {
        var first = new SceneObject().Add<Recorder>();
        new SceneObject().Add<Recorder>().Label = "second ";
        RunFrames();
        calls.Clear();
        // Removes an entry ahead of the second recorder. If the loop advanced by index over a
        // shifted list, the second would miss its frame.
        EngineObject.DestroyNow(first.SceneObject);
        RunFrames();
        Assert.Equal(["disable", "destroy", "second frame"], calls);
    }

    [Fact]
    public void A_scene_load_destroys_the_old_scene_first_and_keeps_persistent_objects()
    {
        Scenes.Register("one", () => new SceneObject().Add<Recorder>().Label = "one ");
        Scenes.Register("two", () => new SceneObject().Add<Recorder>().Label = "two ");
        Scenes.Load("one");
        RunFrames(2);
        var kept = new SceneObject("kept");
        Scenes.MakePersistent(kept);
        calls.Clear();
        // The index counts registrations from zero, so 1 means "two".
        var load = Scenes.Load(1);
        RunFrames(2);
        Assert.True(load.IsDone);
        // The load isn't immediate: the old scene gets one more frame, then is torn down
        // completely before the new one is created.
        Assert.Equal(["one frame", "one disable", "one destroy", "two create", "two enable", "two start", "two frame"], calls);
        Assert.True(kept.Exists());
        Assert.Same(kept, SceneObject.Find("kept"));
    }

    [Fact]
    public void A_scene_builder_can_activate_a_persistent_object()
    {
        var kept = new SceneObject("kept");
        kept.SetActive(false);
        // The object is inactive, so "create" is still pending when the builder activates it. The
        // callbacks must then run exactly once, although the object doesn't belong to the scene
        // being built.
        kept.Add<Recorder>();
        Scenes.MakePersistent(kept);
        Scenes.Register("next", () => kept.SetActive(true));
        Scenes.Load("next");
        RunFrames(2);
        Assert.Equal(["create", "enable", "start", "frame"], calls);
    }

    [Fact]
    public void Objects_of_a_failed_template_build_are_never_created()
    {
        var broken = new Template("Broken", () =>
        {
            new SceneObject().Add<Recorder>().Label = "broken ";
            throw new InvalidOperationException("on purpose");
        });
        Assert.Throws<InvalidOperationException>(() => broken.Instantiate());
        // A second build would reveal leftovers: if the failed one had left its recorder waiting,
        // "broken create" would appear in the list.
        new Template("Sound", () => new SceneObject().Add<Recorder>().SceneObject).Instantiate();
        Assert.Equal(["create", "enable"], calls);
    }

    sealed class Returning : Component
    {
        /// <summary>
        /// Each destruction makes a successor, so a reset that repeats until no object is left
        /// would never return.
        /// </summary>
        protected override void OnDestroy() => new SceneObject().Add<Returning>();
    }

    [Fact]
    public void Objects_that_respawn_in_OnDestroy_do_not_block_the_reset()
    {
        new SceneObject().Add<Returning>();
        FrameLoop.Reset();
        Assert.Null(SceneObject.FindFirst<Returning>());
    }

    sealed class Clinging : Component
    {
        /// <summary>
        /// The parent's destruction reaches back to the child that is still being destroyed, so
        /// neither may be processed twice or left among the roots.
        /// </summary>
        protected override void OnDestroy() => DestroyNow(Transform.Parent?.SceneObject);
    }

    [Fact]
    public void A_child_can_destroy_its_parent_in_OnDestroy()
    {
        var parent = new SceneObject();
        var child = new SceneObject("child", parent.Transform);
        child.Add<Clinging>();
        EngineObject.DestroyNow(child);
        Assert.False(parent.Exists() || child.Exists());
        Assert.Empty(Scene.Active.Roots);
    }

    [Fact]
    public void Children_of_a_destroyed_parent_are_inactive()
    {
        var parent = new SceneObject();
        var child = new SceneObject("child", parent.Transform);
        EngineObject.DestroyNow(parent);
        // Reading the state of a destroyed child gives false here instead of throwing.
        Assert.False(child.ActiveInHierarchy);
    }

    [Fact]
    public void SetParent_keeps_the_world_position()
    {
        var seat = new SceneObject("seat");
        seat.Transform.Position = new(10, 0, 0);
        seat.Transform.Euler = new(0, 90, 0);
        var rider = new SceneObject("rider");
        rider.Transform.Position = new(1, 2, 3);
        rider.Transform.SetParent(seat.Transform);
        // Under a seat turned by 90 degrees the local position has to be recalculated to keep the
        // world position. The tolerance absorbs rounding.
        Assert.True((rider.Transform.Position - new System.Numerics.Vector3(1, 2, 3)).Length() < 1e-5f);
        seat.Transform.Position += new System.Numerics.Vector3(5, 0, 0);
        // The seat moves 5 along world x, so the rider goes from 1 to 6 whatever the seat's
        // rotation.
        Assert.True((rider.Transform.Position - new System.Numerics.Vector3(6, 2, 3)).Length() < 1e-5f);
    }
}

/*
 * Checks how Singleton and BehaviourSingleton find, create and replace their one instance. Service
 * and Light count their own initialization, so the tests can tell an instance that was set up from
 * a duplicate that was destroyed before.
 */
namespace Tamberlyn.Common.Tests.Systems;

public class SingletonTests : CommonTest
{
    sealed class Service : Singleton<Service>
    {
        public int Awakenings;
        public Service() => Awakened += () => Awakenings++;
    }

    sealed class Light : BehaviourSingleton<Light>
    {
        public int Initialized;
        protected override void Initialize() => Initialized++;
    }

    [Fact]
    public void The_first_access_creates_the_instance_and_a_destroyed_one_is_replaced()
    {
        var made = Service.Instance;
        Assert.Equal("New Service (Singleton)", made.SceneObject.Name);
        Assert.Same(made, Service.Instance);
        EngineObject.DestroyNow(made.SceneObject);
        // Existing only looks and gives null after the destruction, while Instance in the next
        // line creates a replacement.
        Assert.Null(Service.Existing);
        Assert.NotSame(made, Service.Instance);
        Assert.Equal("New Light (Singleton)", Light.Instance.Name);
        Assert.Equal(1, Light.Instance.Initialized);
    }

    [Fact]
    public void A_second_instance_is_destroyed_before_it_is_initialized()
    {
        var first = new SceneObject().Add<Service>();
        var second = new SceneObject().Add<Service>();
        var (light, spare) = (new SceneObject().Add<Light>(), new SceneObject().Add<Light>());
        RunFrames();
        Assert.True(first.Exists() && light.Exists());
        Assert.False(second.Exists() || spare.Exists());
        Assert.Equal((1, 0, 1, 0), (first.Awakenings, second.Awakenings, light.Initialized, spare.Initialized));
    }

    [Fact]
    public void Inactive_instances_are_found()
    {
        var hidden = new SceneObject("hidden");
        // The object is inactive before Service is added, so Instance has to find a component that
        // was never active instead of creating a second one.
        hidden.SetActive(false);
        Assert.Same(hidden.Add<Service>(), Service.Instance);
    }
}

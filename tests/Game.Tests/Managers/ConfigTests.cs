/*
 * Fails when test or design switches, a disabled tutorial or ads, or a material override are left
 * in the configuration.
 */
namespace Tamberlyn.Game.Tests.Managers;

public class ConfigTests
{
    [Fact]
    public void The_shipped_configuration_is_a_release()
    {
        Assert.False(Config.TestBuild || Config.DesignBuild);
        Assert.True(Config.TutorialEnable && Config.AndroidAdsEnable);
        Assert.Equal(Chunk.ModuleType.DefaultNoOverride, Config.Instance.forceMaterialModuleType);
    }
}

/*
 * Registers factories under three prefab paths, each building a fresh scene object with its
 * networking parts on every call. The tests spawn by these paths, so Register has to run before
 * the first spawn.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Session.Player;

/// <summary>The templates that the tests spawn.</summary>
public static class Templates
{
    public static void Register()
    {
        Template.Register("Prefabs/Walker", static () =>
        {
            var instance = new SceneObject("Walker");
            var networkObject = instance.Add<NetworkObject>();
            networkObject.AllowsGuestSpawn = true;
            networkObject.IsAvatar = true;
            instance.Add<NetworkTransform>();
            instance.Add<Walker>();
            return instance;
        });
        Template.Register("Prefabs/Cart", static () =>
        {
            var instance = new SceneObject("Cart");
            instance.Add<NetworkObject>().AllowsGuestSpawn = true;
            instance.Add<Cart>();
            return instance;
        });
        // Same parts as the cart, but AllowsGuestSpawn keeps its default, so the pair differs only
        // in name and in that permission.
        Template.Register("Prefabs/Sign", static () =>
        {
            var instance = new SceneObject("Sign");
            instance.Add<NetworkObject>();
            instance.Add<Cart>();
            return instance;
        });
    }
}

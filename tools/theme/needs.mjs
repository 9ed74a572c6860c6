// Imported first by the other scripts: says in a line which program or module has to be installed.
process.on("uncaughtException", (error) => {
    if (error.code === "ENOENT" && error.syscall?.startsWith("spawn"))
        console.error(`${error.path} is missing: apt-get install librsvg2-bin pngquant`);
    else if (error.code === "MODULE_NOT_FOUND") console.error("The drawings are missing: run 'npm install' in tools/theme");
    else console.error(error);
    process.exit(1);
});

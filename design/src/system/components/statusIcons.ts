export * from '#gen/icons/statusIcons';
